#pragma once

#include <string>

#include "foundation/Host.h"
#include "gamelog/LogHelperDataSource.h"

// How often a day a popup offers something for a video. The day is the device's.
class RewardAd {
 public:
  // Whether the popup may offer one now. The first question of a day begins to count anew.
  static bool IsAdInterstitialReward(const std::string& popupName);
  static void SetRewardCount(const std::string& popupName);
  // Shows the popup's video and counts it once it has earned its reward. Nothing when the network is gone.
  static Task<std::optional<LogHelperDataSource::ChanceResult>> ShowVideoAds(std::string popupName);

  static constexpr int freeCoinsADay = 3;
  // Videos of today that paid coins.
  static int GetDailyFreeCoinCount();
  static void AddDailyFreeCoinCount();
};
