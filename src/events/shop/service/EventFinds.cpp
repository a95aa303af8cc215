#include "events/shop/service/EventFinds.h"

#include <algorithm>

#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"
#include "events/shop/service/EventShopImpl.h"
#include "events/shop/service/EventShopManager.h"

using engine::Preferences;

// Found, but the server has not heard of it.
static void Add(const std::string& key, int count) { Preferences::SetInt(key, Preferences::GetInt(key) + count); }

// The present player's. What was found before the first login belongs to whoever comes.
static std::string UntoldBears() {
  const std::string nobodys = "EventShop_UntoldBears", me = VantorHelper::UserId().value_or("");
  if (me.empty()) return nobodys;
  if (const int found = Preferences::GetInt(nobodys)) Add(nobodys + "/" + me, found), Preferences::Delete(nobodys);
  return nobodys + "/" + me;
}

void EventFinds::Start() {
  OnLevelWon().Add([](LevelWon& won) { Instance().KeepBears(won); });
}

int EventFinds::WantedBears() {
  if (!EventShopImpl::NeedToShowBanner()) return 0;
  return std::max(EventShopManager::Instance().GetRemainCoins() - Preferences::GetInt(UntoldBears()), 0);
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
  Add(UntoldBears(), won.bears);
  if (won.bears > 0) won.finds.push_back({"blocker_teddy", won.bears});
  ReportBears().Forget();
}

Task<void> EventFinds::ReportBears() {
  if (std::exchange(isReportingBears_, true)) co_return;
  for (std::string key = UntoldBears(); const int count = Preferences::GetInt(key); key = UntoldBears()) {
    if (!co_await EventShopManager::Instance().RequestGetEventCoin(count)) break;
    Add(key, -count);
  }
  isReportingBears_ = false;
}
