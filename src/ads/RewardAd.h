#pragma once

#include <string>

#include "foundation/Host.h"
#include "gamelog/LogHelperDataSource.h"

// How often a day a popup offers something for a video. The day is the device's.
class RewardAd {
 public:
  // Whether the popup may offer one now. The first question of any other day begins to count anew.
  static bool IsAdInterstitialReward(const std::string& popupName);
  // WatchVideo for such a popup: counts the video once it has earned its reward.
  static Task<LogHelperDataSource::ChanceResult> ShowVideoAds(std::string popupName);

  static constexpr int freeCoinsADay = 3;
  // Videos of today that paid coins.
  static int GetDailyFreeCoinCount();
  static void AddDailyFreeCoinCount();
};
