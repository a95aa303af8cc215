/*
 * Tells whether today belongs to the weekend, and when that weekend is over.
 */
#include "time/Weekend.h"

using engine::Date;

static constexpr int saturday = 6, sunday = 0;

bool WeekendSystem::IsWeekendDay() {
  const int day = Date::Today().DayOfWeek();
  return day == saturday || day == sunday;
}

Date WeekendSystem::WeekEndTime() {
  if (!IsWeekendDay()) return Date::Now();
  // Counted from today's start: Saturday plus 2 days and Sunday plus 1 both give Monday.
  return Date::Today().AddDays(Date::Today().DayOfWeek() == saturday ? 2 : 1);
}
