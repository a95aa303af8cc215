/*
 * Opens the shop's popup on a state made by hand and presses its buttons by name. The fixture
 * fills the shared shop info first, because the popup is asked for afterwards and shows what it
 * finds there. One test presses a purchase that no server answers, the other leaves while only the
 * claim time is left and goes through the warning.
 */
#include "account/VantorHelper.h"
#include "events/shop/EventShopGoodsItem.h"
#include "events/shop/EventShopQuestion.h"
#include "events/shop/service/EventShopManager.h"
#include "tests/SceneTest.h"
#include "time/ServerTime.h"
#include "ui/covers/LoadingIndicator.h"
#include "ui/screens/Question.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

using GoodsType = EventShopInfo::GoodsType;

// A shop of four goods, of which nobody answers for the server.
class EventShopPopupTest : public SceneTest {
 protected:
  EventShopPopupTest() : SceneTest("OutgameV2") {
    VantorHelper::Init();
    // Of these four only the second is bought, hence the "1/4" below. With 20 bears the first, at
    // 15, can be paid and the last, at 40, cannot.
    info.goods = {{GoodsType::Coin, 100, 15}, {GoodsType::InfiniteBomb, 90, 20, true}, {}, {GoodsType::Coin, 250, 40}};
    info.eventCoin = 20;
    SetEnd(1, 2);
  }
  // Hours count from now, and a negative number lies in the past: SetEnd(-1, 1) is a shop that
  // ended an hour ago and can be claimed from for another hour.
  void SetEnd(int hours, int hoursOfClaim) {
    const std::int64_t now = ServerTime::Now().UnixMilliseconds(), hour = 3'600'000;
    info.eventEndTime = now + hours * hour;
    info.eventClaimEndTime = now + hoursOfClaim * hour;
  }
  void Open() {
    Ask(EventShopQuestion{}, [this] { isClosed = true; });
    Run(1);
  }
  void Press(const std::string& name) {
    Click(name);
    Run(1);
  }

  // The manager's own object and not a copy, so SetEnd changes what the popup reads.
  EventShopInfo& info = EventShopManager::Instance().info;
  bool isClosed = false;
};

TEST_F(EventShopPopupTest, GivesNothingWithoutAnAnswerAndTakesTheSpinnerAway) {
  const int coins = Wallet::GetItemCount(Item::Coins);
  Open();
  EXPECT_EQ(Words("Text"), "1/4");
  Press("First");
  // The spinner counts its showings, so a failed request has to take back its own or the screen
  // stays covered.
  EXPECT_EQ(LoadingIndicator::ShowCount(), 0);
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins);
  Press("Cross");
  EXPECT_TRUE(isClosed);
}

TEST_F(EventShopPopupTest, WarnsWhoeverLeavesInTheLastDays) {
  SetEnd(-1, 1);
  Open();
  Stack().OnEventBackKey();  // leaves as the cross does
  Run(1);
  ASSERT_EQ(Words("Title"), "Wait!");
  // The first answer goes back to the shop. The loop then leaves twice more by the cross: "First"
  // stays again, and only "Second" closes.
  Press("First");
  for (const char* answer : {"First", "Second"}) {
    ASSERT_FALSE(isClosed);
    Press("Cross");
    ASSERT_EQ(Words("Title"), "Wait!");
    Press(answer);
  }
  EXPECT_TRUE(isClosed);
  // The warning is remembered by the claim time of its event, so another event has a mark of its
  // own.
  EXPECT_EQ(engine::Preferences::GetText("EventShop_LastPoppedClaimTime"), std::to_string(info.eventClaimEndTime));
}

}  // namespace
