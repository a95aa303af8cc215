/*
 * Feeds the message center with lines from a simulated town, pushes and opening links, then looks
 * at the letters, coins and user level that come out. Preferences are kept in a folder of the
 * test's own, which has to be set before they are opened and the center is started. A letter pays
 * only when its take is run, so tests can tell its arrival from its payment.
 */
#include "presents/MessageCenter.h"

#include <gmock/gmock.h>

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/services/Services.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "presents/Letters.h"
#include "tests/town/TownGame.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

using engine::Preferences;
using testing::ElementsAre;
using testing::Pair;

class MessageCenterTest : public TownGame {
 protected:
  MessageCenterTest() {
    engine::Files::SetFolder(settings.Path());
    Preferences::Open();
    MessageCenter::Start();
  }
  void Push(const engine::TextPairs& data) { engine::Services::Current().cloud->messageReceived({.data = data}); }
  // As after a return from the background.
  void AskCenter() {
    // The first call gets the pause event and the second raises it; the run afterwards gives the
    // answers time to arrive.
    Platform::OnEnterFromApplicationPause()();
    Run(1);
  }
  bool HasLetter() { return Letters::Instance().HasPending(); }
  int Coins() const { return Wallet::GetItemCount(Item::Coins) - before_; }

 private:
  // Set before the constructor's body starts the center, so Coins() gives only what was gained
  // since then.
  const int before_ = Wallet::GetItemCount(Item::Coins);
};

TEST_F(MessageCenterTest, WhatComesTwiceIsPaidOnce) {
  town.Tell("center", "lumicoin", "20");
  town.Tell("center", "moonstone", "5");
  AskCenter();
  const Letter letter = Letters::Instance().TakeNext();
  EXPECT_THAT(letter.goods, ElementsAre(Pair(Item::Coins, 20)));
  EXPECT_FALSE(HasLetter()) << "nobody knows a moonstone yet";
  AskCenter();
  EXPECT_FALSE(HasLetter()) << "not before the next start";
  // The same letter is taken twice on purpose: the first take pays, the second says that it was
  // taken before, and the coins rise by 20 just once.
  EXPECT_EQ(Finish(letter.take()).said, Said::Yes);
  EXPECT_EQ(Finish(letter.take()).said, Said::TakenBefore);
  EXPECT_EQ(Coins(), 20);
}

TEST_F(MessageCenterTest, APushWaitsUntilItIsTakenAndNamesNoOtherMark) {
  // Both pushes carry the same idx, so they make one letter. The idx is also the name of a real
  // setting, which must not come into being when the push is marked as taken.
  for (int i = 0; i < 2; ++i)
    Push({{"idx", "GDPR_Agreed"},
          {"title", "%3Csize%3D90%3EHi"},
          {"desc", "Hello!"},
          {"item", "gamemoney"},
          {"amount", "5"}});
  EXPECT_NE(Preferences::GetText("PushMessages"), "");
  const Letter letter = Letters::Instance().TakeNext();
  // The title arrives percent-encoded: %3C, %3D and %3E become "<", "=" and ">".
  EXPECT_EQ(letter.title, "<size=90>Hi");
  EXPECT_FALSE(HasLetter());
  Finish(letter.take());
  EXPECT_EQ(Coins(), 5);
  EXPECT_FALSE(Preferences::Has("GDPR_Agreed"));
}

TEST_F(MessageCenterTest, AnAnswerOfTheHelpDeskIsNoLetter) {
  engine::Event<const engine::PushMessage&>& received = engine::Services::Current().cloud->messageReceived;
  // The origin in the data keeps this one from becoming a letter. The next push has no data at
  // all, and its title and body are enough.
  received({.title = "Help", .body = "You have an answer", .data = {{"origin", "helpshift"}}});
  EXPECT_FALSE(HasLetter());
  received({.title = "News", .body = "The garden has grown"});
  EXPECT_TRUE(HasLetter());
}

TEST_F(MessageCenterTest, ALinkSaysWhatAPlayerMaySeeAndNoMore) {
  std::string& link = engine::Device::Current().facts.activatingLink;
  // Only the bit of 2048 gets through from the first address; the high bit is dropped. A foreign
  // scheme or a missing number leaves the default.
  for (const auto& [address, level] :
       std::map<std::string, int>{{"garden-deeplink://level?UserLv=1073743872", 2048},  // 1 << 30 | 2048
                                  {"another-deeplink://level?UserLv=4096", Profile::DEFAULT_USER_LV},
                                  {"garden-deeplink://level", Profile::DEFAULT_USER_LV}}) {
    // The map goes by the order of the addresses, not as written, so each round starts from the
    // default and owes nothing to another.
    Profile::SetUserLv(Profile::DEFAULT_USER_LV);
    link = address;
    MessageCenter::Start();
    EXPECT_EQ(Profile::UserLv(), level) << address;
  }
  link.clear();
}

TEST_F(MessageCenterTest, NobodyIsLookedUpWhereTheLawAsksFirst) {
  engine::Device::Current().facts.country = "DE";
  town.Tell("center", "lumicoin", "20");
  AskCenter();
  EXPECT_FALSE(HasLetter());
  // It is not enough that no letter came: the town must not have been asked at all.
  EXPECT_TRUE(town.Lines().empty());
  engine::Device::Current().facts.country = "US";
}

}  // namespace
