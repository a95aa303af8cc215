#pragma once

#include "engine/data/Date.h"

namespace Zandor {

// Presents for a row of days. It knows which day is due and what was taken; whoever gives them asks it first.
class DailyReward {
 public:
  enum class TimeType { Hour24, Day1 };  // a day is over after 24 hours, or at midnight

  bool isRepeatDailyReward = false;  // the row begins again
  bool isProgressive = false;        // days that the player stays away are not lost
  TimeType timeType = TimeType::Hour24;
  int limit = 7;

  bool IsRewardDay() const;
  // From 1 to `limit`, or -1 when none is left.
  int GetRewardDay() const;
  void MarkTodayReward() const;
  bool HasRecivedReward(int rewardDay) const;
  void ResetRewardDays() const;

 private:
  int DaysSince(engine::Date last) const;
};

}  // namespace Zandor
