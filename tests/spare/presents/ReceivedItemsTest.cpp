/*
 * Leaves presents in the town's "gifts" and checks how they reach the player: items through one
 * alert that takes them all, and coins for the piggy bank through a separate call. Both are tasks,
 * which Finish runs to their end.
 */
#include "spare/presents/ReceivedItems.h"

#include <gtest/gtest.h>

#include "account/AccountStart.h"
#include "account/VantorHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Alerts.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "player/Root.h"
#include "tests/town/TownGame.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

using ReceivedItemsTest = TownGame;

TEST_F(ReceivedItemsTest, OneAlertTakesAllPresents) {
  engine::Files::SetFolder(settings.Path());
  engine::Preferences::Open();
  std::string shown;
  // The comma stores the message first and then answers true.
  engine::Alerts::Current().answerer = [&](const engine::Alert& alert) { return shown = alert.message, true; };
  VantorHelper::Init();
  Run(2);
  AccountStart::End();
  town.Tell("gifts", "item_drill", "2");
  town.Tell("gifts", "moonstone", "5");
  const int hammers = Wallet::GetItemCount(Item::Hammer);
  using enum DefaultReceiveItemsResult;
  // The first call takes everything, so the second finds nothing left.
  for (const auto result : {Success, Empty}) EXPECT_EQ(Finish(ShowDefaultReceiveItemsPopup()), result);
  // The moonstone is not listed. The 2 of item_drill arrive as 2 hammers.
  EXPECT_EQ(shown, "- [inventory] item_drill : 2\n");
  EXPECT_EQ(Wallet::GetItemCount(Item::Hammer), hammers + 2);

  Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(20)));
  town.Tell("gifts", "piggybank", "30");
  // Measured in game time, so the wait of at least 15 seconds need not pass in reality.
  const double begun = world.clock.GameSeconds();
  Finish(HandleFrosteleRewards());
  EXPECT_GE(world.clock.GameSeconds() - begun, 15) << "the platform never started";
  EXPECT_EQ(PiggyBankEventSystem::GetCurrentPiggyBankCoin(), 30);
}

}  // namespace
