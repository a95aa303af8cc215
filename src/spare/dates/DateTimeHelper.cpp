/*
 * Puts a span of time into words by trying upper bounds in rising order, so the first bound above
 * its length chooses the phrase. GetFriendlyRelativeTime takes the future as positive,
 * ToRelativeDate takes the time passed and so has it negative; both compare the bare length and
 * add the direction apart from it. StartOfWeek only counts days back.
 */
#include "spare/dates/DateTimeHelper.h"

#include <fmt/format.h>

#include <cmath>

using engine::Date;
using engine::TimeSpan;

namespace Zandor {

static std::string SecondsText(int count, const char* one, const char* many) {
  return count == 1 ? one : fmt::format("{} {}", count, many);
}
// From 360 days on it is a year, although 365 make one.
static std::string AtLeastOne(int count, const char* one, const char* many) {
  return count > 1 ? fmt::format("{} {}", count, many) : one;
}

std::string DateTimeHelper::GetFriendlyRelativeTime(Date dateTime) {
  constexpr double minute = 60, hour = 60 * minute, day = 24 * hour;
  const TimeSpan way = dateTime - Date::UtcNow();
  if (way.ticks == 0) return "Right Now!";
  const bool isFuture = way.ticks > 0;
  const TimeSpan span = isFuture ? way : -way;
  const double seconds = span.TotalSeconds();
  // Seconds ahead leave here with small letters, so the first choice of the phrase below serves
  // the past alone.
  if (seconds < minute && isFuture) return "in " + SecondsText(span.Seconds(), "one second", "seconds");
  // Goes by length, not by the calendar: 30 hours back is "Yesterday", 5 hours back is "5 Hours
  // Ago" even across midnight. It returns early because these words take no "In" or "Ago".
  if (seconds >= day && seconds < 2 * day) return isFuture ? "Tomorrow" : "Yesterday";
  const std::string phrase = seconds < minute        ? SecondsText(span.Seconds(), "One Second", "Seconds")
                             : seconds < 2 * minute  ? "A Minute"
                             : seconds < 45 * minute ? fmt::format("{} Minutes", span.Minutes())
                             : seconds < 90 * minute ? "An Hour"
                             : seconds < day         ? fmt::format("{} Hours", span.Hours())
                             : seconds < 30 * day    ? fmt::format("{} Days", span.Days())
                             : seconds < 360 * day   ? AtLeastOne(span.Days() / 30, "One Month", "Months")
                                                     : AtLeastOne(span.Days() / 365, "One Year", "Years");
  return isFuture ? "In " + phrase : phrase + " Ago";
}

std::string DateTimeHelper::ToRelativeDate(TimeSpan passed) {
  constexpr double hour = 60, day = 24 * hour, month = 30 * day, year = 365 * day;
  struct Row {
    double bound;  // minutes
    const char* text;
    double unit = 1;
  };
  // The bounds have to rise, and the infinite one at the end stops the search.
  static constexpr Row rows[]{{0.75, "Seconds"},
                              {1.5, "1 Min"},
                              {45, "{} Min"},
                              {90, "1 Hr"},
                              {day, "{} Hrs", hour},
                              {2 * day, "1 Day"},
                              {month, "{} Days", day},
                              {2 * month, "a Month"},
                              {year, "{} Months", month},
                              {2 * year, "a Year"},
                              {INFINITY, "{} Years", year}};
  const double minutes = std::abs(passed.TotalMinutes());
  const Row* row = rows;
  while (row->bound <= minutes) ++row;
  const double count = minutes / row->unit;
  // Minutes and hours are rounded, days and longer units cut: 100 minutes / 60 = 1.67 gives "2
  // Hrs", while 60 hours, 3600 / 1440 = 2.5, give "2 Days".
  const auto whole = static_cast<int>(row->unit < day ? std::nearbyint(count) : count);
  // Texts without braces, such as "1 Day", ignore the number.
  return fmt::format(fmt::runtime(row->text), whole) + (passed.ticks < 0 ? " from Now" : "");
}

Date DateTimeHelper::StartOfWeek(Date date, int startOfWeek) {
  // The 7 keeps the remainder from going negative: for a Sunday and a week from Monday, (0 - 1 +
  // 7) % 7 = 6 days back.
  return date.Midnight().AddDays(-((date.DayOfWeek() - startOfWeek + 7) % 7));
}

}  // namespace Zandor
