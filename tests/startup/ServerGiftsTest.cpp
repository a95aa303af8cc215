/*
 * Lets a town server hand out gifts and checks that each reaches the wallet once. Alerts are
 * answered at once and their texts collected, so a test can read what the player saw. The second
 * test breaks the answer midway and expects the coins at the next attempt.
 */
#include "startup/ServerGifts.h"

#include "account/VantorHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Alerts.h"
#include "tests/town/TownGame.h"
#include "wallet/Wallet.h"

namespace {

using Result = DefaultReceiveItemsResult;

class ServerGiftsTest : public TownGame {
 protected:
  ServerGiftsTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    engine::Alerts::Current().answerer = [this](const engine::Alert& alert) {
      // The comma keeps the text and then answers the alert with true.
      return shown.push_back(alert.title + ": " + alert.message), true;
    };
    VantorHelper::Init();
    Run(2);
    town.Tell("gifts", "lumicoin", "70");
  }

  std::vector<std::string> shown;
  // Members are set before the constructor's body runs, so this is the balance before the gift of
  // 70.
  const int coins = Wallet::GetItemCount("lumicoin");
};

TEST_F(ServerGiftsTest, ArriveOnceAndNoticesByThemselves) {
  town.Tell("gifts", "spring", "The garden has grown.");
  EXPECT_EQ(Finish(ShowCustomReceiveItemsPopup()), Result::Success);
  EXPECT_EQ(shown,
            (std::vector<std::string>{"News: The garden has grown.", "Received Items: - [inventory] lumicoin : 70"}));
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), coins + 70);
  EXPECT_EQ(Finish(ShowCustomReceiveItemsPopup()), Result::Empty);
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), coins + 70);
}

TEST_F(ServerGiftsTest, ArriveAlsoWhenTheServersAnswerWasLost) {
  auto flow = ShowCustomReceiveItemsPopup();
  // The trouble may begin only once an alert has been shown. The loop gives that ten seconds at
  // most.
  for (int i = 0; i < 100 && shown.empty(); ++i) Run(0.1);
  town.MakeTrouble("gifts", town::Trouble("half"));
  EXPECT_EQ(Finish(std::move(flow)), Result::ReceiveItemFail);
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), coins);
  town.MakeTrouble("gifts", town::Trouble("none"));
  // Nothing is left to receive, yet the 70 have arrived: the server had already handed them over
  // when its answer was lost.
  EXPECT_EQ(Finish(ShowCustomReceiveItemsPopup()), Result::Empty);
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), coins + 70);
}

}  // namespace
