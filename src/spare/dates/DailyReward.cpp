/*
 * Keeps in the preferences a flag for each day's present and the local time of the last one taken,
 * and works out from them which day is due. MarkTodayReward asks GetRewardDay, then writes both.
 */
#include "spare/dates/DailyReward.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "foundation/Debugger.h"

using engine::Date;
using engine::Preferences;

namespace Zandor {

static constexpr const char* lastKey = "ZandorDailyRewardDateTime";
static constexpr const char* datePattern = "yyyy/MM/dd HH:mm:ss";

static std::string KeyOf(int day) { return "ZandorDailyReward" + std::to_string(day); }
static std::optional<Date> Last() { return Date::Parse(Preferences::GetText(lastKey), datePattern); }

bool DailyReward::HasRecivedReward(int rewardDay) const { return Preferences::GetInt(KeyOf(rewardDay)) >= 1; }

int DailyReward::DaysSince(Date last) const {
  const Date now = Date::Now();
  // From 23:00 to 01:00 is one day with Day1 and none with Hour24. A clock set back counts as 0.
  return std::max((timeType == TimeType::Day1 ? now.Midnight() - last.Midnight() : now - last).Days(), 0);
}

bool DailyReward::IsRewardDay() const {
  const std::optional<Date> last = Last();
  if (!last) return true;
  return timeType == TimeType::Day1 ? last->Midnight() != Date::Now().Midnight() : last->AddDays(1) < Date::Now();
}

int DailyReward::GetRewardDay() const {
  Debugger::Assert(IsRewardDay(), "DailyReward.GetRewardDay : IsRewardDay false");
  int day = isProgressive ? 1 : limit;
  if (isProgressive) {
    while (day <= limit && HasRecivedReward(day)) ++day;
  } else {
    while (day > 0 && !HasRecivedReward(day)) --day;
    const std::optional<Date> last = Last();
    // Day 3 taken two days ago gives 3 + 2 = 5, so day 4 is lost.
    day = day == 0 || !last ? 1 : day + DaysSince(*last);
  }
  if (day <= limit) return day;
  if (!isRepeatDailyReward) return -1;
  // This question can write: past the limit it clears the flags, and day 1 is due again.
  ResetRewardDays();
  return 1;
}

void DailyReward::MarkTodayReward() const {
  // Comes before the new time is stored, because DaysSince counts from the old one.
  const int day = GetRewardDay();
  if (day < 0) return;
  Preferences::SetInt(KeyOf(day), 1);
  Preferences::SetText(lastKey, Date::Now().Text(datePattern));
}

void DailyReward::ResetRewardDays() const {
  for (int day = 1; day <= limit; ++day) Preferences::SetInt(KeyOf(day), 0);
}

}  // namespace Zandor
