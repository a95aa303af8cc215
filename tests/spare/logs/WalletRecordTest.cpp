/*
 * Logs amounts of goods and a timed offer, and compares the events word for word, including the
 * worth worked out for each amount.
 */
#include "spare/logs/WalletRecord.h"

#include <gmock/gmock.h>

#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "spare/logs/TimeAttackManager.h"
#include "tests/analytics/EventLog.h"
#include "wallet/Items.h"

using testing::ElementsAre;

TEST(WalletRecordTest, CountsGoodsInCents) {
  engine::Preferences::Open();
  const engine::World world;
  EventLog events;
  WalletRecord::Log("reward", Item::Lives, "gain", 5);
  WalletRecord::Log("shop", Item::Barrel, "use", 1);
  WalletRecord::Log("shop", "unheard of", "use", 1);
  TimeAttackManager::WriteImpressionLog("lumi", "BundleSeen", engine::TimeSpan::OfSeconds(90), "lobby");
  // Five lives come to 89.1, or 17.82 each. A name without a known worth is logged as it stands,
  // with an empty worth and not 0.
  EXPECT_THAT(events.Take(), ElementsAre(R"(Economy {"v1":"reward","v2":"heart","v3":"gain","v4":"89.1"})",
                                         R"(Economy {"v1":"shop","v2":"item_col","v3":"use","v4":"125.4"})",
                                         R"(Economy {"v1":"shop","v2":"unheard of","v3":"use","v4":""})",
                                         R"(BundleSeen {"v1":"lumi","v2":"Normal","v3":"90","v4":"lobby"})"));
}
