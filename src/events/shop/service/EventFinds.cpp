/*
 * Counts the bears that won levels bring and passes them to the event shop. KeepBears puts them
 * into UntoldFinds first, then ReportBears sends them; what the server does not confirm stays
 * there for the next win. WantedBears subtracts the untold ones too, so WithBears stops adding its
 * spawn rule once enough are found.
 */
#include "events/shop/service/EventFinds.h"

#include <algorithm>

#include "events/UntoldFinds.h"
#include "events/shop/service/EventShopImpl.h"
#include "events/shop/service/EventShopManager.h"
#include "foundation/Flag.h"

static UntoldFinds Bears() { return UntoldFinds("EventShop_UntoldBears"); }

void EventFinds::Start() {
  OnLevelWon().Add([](LevelWon& won) { Instance().KeepBears(won); });
}

int EventFinds::WantedBears() {
  if (!EventShopImpl::NeedToShowBanner()) return 0;
  return std::max(EventShopManager::Instance().GetRemainCoins() - Bears().Count(), 0);
}

Data::LevelData EventFinds::WithBears(Data::LevelData level) {
  const auto isBear = [](const SpawnInfo& rule) {
    return rule.blockType == +BlockType::BLOCKER && rule.detailType == +BlockBlocker::TEDDYBEAR;
  };
  if (WantedBears() > 0 && std::ranges::none_of(level.spawnInfo, isBear))
    level.spawnInfo.push_back({.blockType = +BlockType::BLOCKER,
                               .detailType = +BlockBlocker::TEDDYBEAR,
                               .max = 1,
                               .spawnCount = 1,
                               .interval = 8});
  return level;
}

void EventFinds::KeepBears(LevelWon& won) {
  Bears().Add(won.bears);
  if (won.bears > 0) won.finds.push_back({"blocker_teddy", won.bears});
  ReportBears().Forget();
}

Task<void> EventFinds::ReportBears() {
  if (isReportingBears_) co_return;
  const Flag reporting(isReportingBears_);
  // Counted anew each round, since a level won during the wait adds bears; only the count that was
  // sent is taken off.
  for (UntoldFinds bears = Bears(); const int count = bears.Count(); bears = Bears()) {
    if (!co_await EventShopManager::Instance().RequestGetEventCoin(count)) break;
    bears.Add(-count);
  }
}
