/*
 * Turns a changed count in the wallet into its effects: granted levels open, the star chest is
 * checked, the log upload is refreshed, and unlimited goods move from the wallet into a running
 * timer. OnChangedItem is the way in, and a table pairs each unlimited item with its timer. One
 * switch, kept in the current World, silences all of this but the granted levels.
 */
#include "startup/WalletReactions.h"

#include <algorithm>
#include <array>

#include "account/screens/LogFileUploader.h"
#include "analytics/AnalyticsHelper.h"
#include "player/PlannerBuild.h"
#include "player/RestoredProgress.h"
#include "presents/RewardBadges.h"
#include "time/ServerTime.h"
#include "time/TimerTypeImpl.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

// Their count is a number of minutes. They do not stay in the wallet: the countdown carries them.
struct UnlimitedItem {
  const char* id;
  const TimerType& timer;
  const char* label;
};
const std::array unlimitedItems{UnlimitedItem{Item::UnlimitedLives, TimerTypeImpl::InfiniteHeart, "heart"},
                                UnlimitedItem{Item::UnlimitedRockets, TimerTypeImpl::InfiniteColRow, "colrow"},
                                UnlimitedItem{Item::UnlimitedBombs, TimerTypeImpl::InfiniteBomb, "bomb"},
                                UnlimitedItem{Item::UnlimitedWindmills, TimerTypeImpl::InfinitePop, "pop"}};

// The timer grows first, so the end time that is logged already holds the new minutes. Then the
// same number is taken out of the wallet.
void BeginCountdown(const UnlimitedItem& item, int minutes) {
  TimerManager& timers = TimerManager::Instance();
  timers.AddTimer(item.timer, minutes);
  const ServerTime& clock = ServerTime::Instance();
  AnalyticsHelper::LogEvent("AddInfinityItem", item.label, clock.GetServerTime(true).Text(),
                            timers.GetEndTime(item.timer).Text(), clock.IsValidServerTime());
  Wallet::Use(item.id, minutes, "Director.OnChangeItem");
}

struct Reactions {
  bool areOn = true;
};
bool& ReactsToWallet() { return World::Current().Own<Reactions>().areOn; }

}  // namespace

void StopOnChangeItem() { ReactsToWallet() = false; }
void StartOnChangeItem() { ReactsToWallet() = true; }

void OnChangedItem(const InventoryItem& item, int count) {
  // Stands before the switch is asked, so levels open even while it is off. The count is capped
  // one below the last level: with 100 as the last number, a count of 150 becomes 99.
  if (item.id == Item::LevelControl && count > 0)
    ProcessOfferPack(std::min(count, PlannerBuild::LastLevelNumber() - 1));
  if (!ReactsToWallet()) return;
  if (item.id == Item::Stars) RewardBadges::CheckStarChest();
  // Stars were looked at above whatever their count; the rest needs at least one piece.
  if (count < 1) return;
  if (item.id == Item::LogUpload) LogFileUploader::Refresh();
  const auto unlimited = std::ranges::find(unlimitedItems, item.id, &UnlimitedItem::id);
  if (unlimited != unlimitedItems.end()) BeginCountdown(*unlimited, count);
}
