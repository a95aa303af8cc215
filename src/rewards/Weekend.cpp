/*
 * Works out the weekend from the device's date and shows the time that is left of it.
 */
#include "rewards/Weekend.h"

#include "engine/draw/Text.h"
#include "rewards/TimerTextUpdater.h"

using engine::Date;

static constexpr int saturday = 6, sunday = 0;

bool WeekendSystem::IsWeekendDay() {
  const int day = Date::Today().DayOfWeek();
  return day == saturday || day == sunday;
}

Date WeekendSystem::WeekEndTime() {
  if (!IsWeekendDay()) return Date::Now();
  // Two days on from Saturday's midnight, one from Sunday's: both give the start of Monday.
  return Date::Today().AddDays(Date::Today().DayOfWeek() == saturday ? 2 : 1);
}

Routine WeekendInfo::CoCountDown() {
  // Asks for the end anew each second and runs until the component is disabled.
  for (;; co_await Seconds(1))
    weekendTime->SetText(TimerTextUpdater::GetTimerText(WeekendSystem::WeekEndTime() - Date::Now()));
}
