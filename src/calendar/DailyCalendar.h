#pragma once

#include <string>

#include "presents/Present.h"

// A present for each of seven days, one a day, in order; then it begins anew. Whoever stays away for 48 hours may start
// over or, for a video, go on. Days are the device's, by the server's clock.
class DailyCalendar {
 public:
  static constexpr int limit = 7;

  // Nothing was taken today.
  static bool IsRewardDay();
  // The day whose present is next, from 1; one more than there are when the last was taken today.
  static int GetRewardDay();
  static bool HasReceivedReward(int rewardDay);
  // The player stayed away too long.
  static bool IsExpireReward();

  // Coins first.
  static Goods GetRewards(int day);

  // Today's, for Pay.
  static Present Today();
  static void MarkTodayReward(int rewardDay);
  static void ResetRewardDays();
};
