#pragma once

#include <string>

#include "engine/data/Date.h"

namespace Zandor {

// Says in a few English words how far a date is from now.
class DateTimeHelper {
 public:
  // "5 Minutes Ago", "Tomorrow", "In 3 Days". The date is UTC.
  static std::string GetFriendlyRelativeTime(engine::Date dateTime);
  // "12 Min", "3 Hrs", "2 Days from Now". The date is one of the device's zone.
  static std::string ToRelativeDate(engine::Date input) { return ToRelativeDate(engine::Date::Now() - input); }
  static std::string ToRelativeDate(engine::TimeSpan passed);
  // The last such day of the week, or the date's own, at midnight. Sunday is 0.
  static engine::Date StartOfWeek(engine::Date date, int startOfWeek);
};

}  // namespace Zandor
