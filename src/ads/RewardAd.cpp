/*
 * Keeps two kinds of daily counts. Each popup has a day and a count in the preferences, under keys
 * made from its name; free coins are one text in the player's record that holds count and day
 * together. IsAdInterstitialReward starts a popup's new day, and ShowVideoAds only adds to the
 * count, so the question has to come before the video.
 */
#include "ads/RewardAd.h"

#include <map>

#include "ads/AdManager.h"
#include "ads/RewardVideo.h"
#include "engine/data/Date.h"
#include "foundation/PlayerPrefs.h"
#include "net/NetworkChecker.h"
#include "player/Root.h"
#include "utilities/DayCount.h"

using engine::Date;
using ChanceResult = LogHelperDataSource::ChanceResult;

// ---- offers of the popups ----

static int LimitOf(const std::string& popupName) {
  static const std::map<std::string, int> limits{{"HeartStorePopup", 5}, {"StorePopup", 5}, {"DailySpinPopup", 5}};
  const auto limit = limits.find(popupName);
  return limit == limits.end() ? 999 : limit->second;
}

static IntPlayerPrefs CountOf(const std::string& popupName) { return IntPlayerPrefs(popupName + "_ADREWARD_COUNT"); }

bool RewardAd::IsAdInterstitialReward(const std::string& popupName) {
  if (!GlobalNetworkChecker::IsReachable()) return false;
  if (!AdManager::Instance() || !AdManager::Instance()->IsPossibleToShowVideo()) return false;
  const std::string today = Date::Today().Text("yyyy/MM/dd");
  const StringPlayerPrefs day(popupName + "_ADREWARD_TIME");
  // With a limit of 5 the counts 0 to 4 still allow an offer and 5 refuses it. The checks above
  // return before the day is touched, so a refusal while offline resets nothing.
  if (day.Get() == today) return CountOf(popupName).Get() < LimitOf(popupName);
  day.Set(today);
  CountOf(popupName).Set(0);
  return true;
}

Task<ChanceResult> RewardAd::ShowVideoAds(std::string popupName) {
  const ChanceResult result = co_await WatchVideo(popupName);
  // The count is read again after the wait and not carried across it. A cancelled or failed video
  // costs the player nothing.
  if (result == ChanceResult::Success) CountOf(popupName).Set(CountOf(popupName).Get() + 1);
  co_return result;
}

// ---- free coins, counted in the player's record ----

static void SetFreeCoinCount(int count) {
  Root::Data().userdata.Change()->dailyFreeCoinCountInfo = DayCount::Text(count, Date::Today());
}

// A count that cannot be read is 0, and is written anew.
int RewardAd::GetDailyFreeCoinCount() {
  if (const auto count = DayCount::Read(Root::Data().userdata.record().dailyFreeCoinCountInfo, Date::Today()))
    return *count;
  SetFreeCoinCount(0);
  return 0;
}

// The getter has already turned an unreadable count into 0, so this then writes 1.
void RewardAd::AddDailyFreeCoinCount() { SetFreeCoinCount(GetDailyFreeCoinCount() + 1); }
