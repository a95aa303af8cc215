/*
 * Logs one event with the lives, the last level, the coins and the owned tools, with 999 in place
 * of the lives while they are unlimited.
 */
#include "spare/presents/HeartLog.h"

#include <vector>

#include "analytics/AnalyticsHelper.h"
#include "lives/HeartSystem.h"
#include "player/PathProgress.h"
#include "spare/presents/HotTimeSystem.h"
#include "utilities/Collections.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

// The counts of the boosters and tools: "0,0,0,3,3,3,3".
static std::string OwnedTools() {
  std::vector<int> counts;
  for (const char* item :
       {Item::Rocket, Item::Bomb, Item::Windmill, Item::Hammer, Item::Barrel, Item::CarrotCar, Item::Cube})
    counts.push_back(Wallet::GetItemCount(item));
  // The numbers carry no names, so their places tell which item is meant: a new order above
  // changes what the log says.
  return utility::Join(counts, ',');
}

void HeartLog() {
  constexpr int unlimited = 999;
  const bool isUnlimited = HeartSystem::IsInfinite() || HotTimeSystem::GetHotTime();
  AnalyticsHelper::LogEvent("PauseHeartCount", isUnlimited ? unlimited : Wallet::GetItemCount(Item::Lives),
                            PathProgress::LastLevel(), Wallet::GetItemCount(Item::Coins), OwnedTools());
}
