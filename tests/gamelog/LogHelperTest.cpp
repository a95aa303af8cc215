/*
 * Sends log events through the helper and compares them as exact text, so the order of the fields
 * and the format of the numbers are part of what is tested. The fixture's player has cleared 12 of
 * 15 levels, which makes stage 12 by "ann" the next one and gives "12@ann" in the level text.
 * EventLog collects the events, and Take hands them over.
 */
#include "gamelog/LogHelper.h"

#include <gmock/gmock.h>

#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "gamelog/LogItemState.h"
#include "platform/Platform.h"
#include "player/Root.h"
#include "session/Course.h"
#include "tests/analytics/EventLog.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using Source = LogHelperDataSource;
using testing::ElementsAre;

class LogHelperTest : public testing::Test {
 protected:
  LogHelperTest() {
    engine::Preferences::Open();
    // Stored before anything is logged; it comes back as the last field, "v9", of the wallet
    // events.
    engine::Preferences::SetInt("CumulateIapPurchaseCount", 2);
    auto root = std::make_unique<Data::Root>();
    for (int stage = 0; stage < 15; ++stage) {
      auto& level = root->levelData.emplace_back();
      level.key = std::to_string(stage);
      level.stage = stage;
      level.author = "ann";
      level.record().isClear = stage < 12;
    }
    Root::SetStaticInstance(std::move(root));
  }

  engine::World world;
  EventLog events;
};

TEST_F(LogHelperTest, TellsOfTheWallet) {
  // The number at the end goes into the middle of the place's name, "continue_2_ad"; the next call
  // leaves it out and gets 0. Logging moves no coins, so "v8" still shows the 300 of a new player.
  LogHelper::CustomMercanLog("t", Source::Status::Use, Source::Where::Continue_AD, Item::Coins, 100, 2);
  LogHelper::CustomMercanLog("t", Source::Status::Earn_ad, Source::Where::Daily_DailySpin, Item::UnlimitedWindmills,
                             60);
  // A purchase brings its price as text, which is passed on unchanged as "v7", and its "v8" stays
  // empty.
  LogHelper::CustomMercanBuyLog("t", Source::Status::Buy, Source::Where::Shop, Item::Lives, 1, "2.99");
  EXPECT_THAT(
      events.Take(),
      ElementsAre(
          R"(Mercan {"v1":"t","v2":"Use","v3":"continue_2_ad","v4":"000_NORMAL/000_NORMAL/12@ann","v5":"coin","v6":"100","v7":"0.99","v8":"300","v9":"2"})",
          R"(Mercan {"v1":"t","v2":"Earn_ad","v3":"daily_dailyspin_0","v4":"000_NORMAL/000_NORMAL/12@ann","v5":"infinity_booster_pop","v6":"60","v7":"2.638894","v8":"0","v9":"2"})",
          R"(Mercan {"v1":"t","v2":"Buy","v3":"shop","v4":"000_NORMAL/000_NORMAL/12@ann","v5":"heart","v6":"1","v7":"2.99","v8":"","v9":"2"})"));
  // A name without a known price gives a hugely negative amount, which cannot be mistaken for a
  // real one.
  EXPECT_EQ(LogHelper::ConvertDollar("unheard of", 3), -1e9f);
}

TEST_F(LogHelperTest, TellsOfAnOffer) {
  world.Step(5);
  LogHelper::StartActionTimer();
  world.Step(1);
  LogHelper::StartChanceTimer();
  // Starting the chance timer sets the action time back to 0, although the action timer had run
  // for a second.
  EXPECT_EQ(LogHelper::GetActionTime(), 0);
  world.Step(2);
  LogHelper::StartActionTimer();
  world.Step(0.5);
  // The chance began at 6 seconds and the action at 8, and it is now 8.5, which gives 2.5 and 0.5.
  // Both are exact in binary, so their text is exact too.
  LogHelper::CustomChanceInfoLog(Source::ChanceStatus::UseCoin, Source::ChanceType::Lack_of_Coin,
                                 Source::ChanceZone::Continue, "here", LogHelper::GetChanceTime(),
                                 Source::ChanceResult::None, LogHelper::GetActionTime(), 3);
  EXPECT_THAT(
      events.Take(),
      ElementsAre(
          R"(Chanceinfo {"v1":"usecoin","v2":"fail","v3":"lack_of_coin","v4":"continue_3","v5":"here","v6":"2.5","v7":"","v8":"0.5"})"));
}

TEST_F(LogHelperTest, NamesTheLevelOfTheLeague) {
  LogHelper::leagueLevelText() = [] { return std::string("7_3_2"); };
  Course::SetLobby(Course::League());
  EXPECT_EQ(LogHelper::GetLevelLogText(), "000_CHAMPION/000_CHAMPION/7_3_2");
  // The league's text is still set at this point, but outside the league the path's own level is
  // named again.
  Course::SetLobby(Course::Path());
  EXPECT_EQ(LogHelper::GetLevelLogText(), "000_NORMAL/000_NORMAL/12@ann");
}

TEST_F(LogHelperTest, CountsWhatComesAndGoes) {
  // Gained before the log starts, so these two are part of the opening count of 5 + 2 = 7 and are
  // not told as a change.
  Wallet::Gain(Item::Lives, 2);
  LogItemState::Start();
  Platform::InitBAAS()();
  EXPECT_THAT(events.Take(), testing::Contains(R"(ItemState {"v1":"heart","v2":"7","v3":"7","v4":"0","v5":"12"})"));
  Wallet::Use(Item::Lives, 1);
  Wallet::Gain(Item::Lives, 3);
  // "v2" is what the player has, "v3" what has come and "v4" what has gone, so v2 = v3 - v4: first
  // 6 = 7 - 1, then 9 = 10 - 1.
  EXPECT_THAT(events.Take(),
              testing::IsSupersetOf({R"(ItemState {"v1":"heart","v2":"6","v3":"7","v4":"1","v5":"12"})",
                                     R"(ItemState {"v1":"heart","v2":"9","v3":"10","v4":"1","v5":"12"})"}));
}
