/*
 * Keeps countdowns in the preferences as an end date in text and the choice of clock. Nothing
 * ticks: what remains is worked out from the clock on each question. The lower half picks patterns
 * by which a remaining span is written.
 */
#include "time/LocalTimers.h"

#include <boost/describe.hpp>

#include "foundation/PlayerPrefs.h"
#include "time/ServerTime.h"

using engine::Date;
using engine::TimeSpan;

namespace Utility {

static constexpr std::string_view dateForm = "yyyy/MM/dd HH:mm:ss";

struct SerializedTimer {
  std::string startTimeString = Date().Text(dateForm), destTimeString;
  bool useServerTime = true;
};
BOOST_DESCRIBE_STRUCT(SerializedTimer, (), (startTimeString, destTimeString, useServerTime))

static Date Now(bool byServer) { return byServer ? ServerTime::LocalNow() : Date::Now(); }

// Below zero once the end has passed, which IsDone counts as done.
TimeSpan TimerManager::Timer::Span() const { return destTime - Now(useServerTime); }

void TimerManager::SetTimer(const std::string& key, Date dest, bool useServerTime) {
  JsonPlayerPrefs<SerializedTimer>(key).Set({.destTimeString = dest.Text(dateForm), .useServerTime = useServerTime});
}

std::optional<TimerManager::Timer> TimerManager::GetTimer(const std::string& key) {
  const SerializedTimer stored = JsonPlayerPrefs<SerializedTimer>(key).Get();
  const auto dest = Date::ParseAny(stored.destTimeString);
  return dest ? std::optional<Timer>({*dest, stored.useServerTime}) : std::nullopt;
}

void TimerManager::RemoveTimer(const std::string& key) { engine::Preferences::Delete(key); }

void TimerManager::AddTimeToTimer(const std::string& key, int minutes, bool useServerTime) {
  const auto timer = GetTimer(key);
  const bool isRunning = timer && !timer->IsDone();
  // With 15 minutes to add at 12:10, a timer that ends at 12:30 moves to 12:45, while one that is
  // done or missing gets 12:25. Whether it still runs is judged by its stored clock; the new
  // record carries the clock given here.
  const Date begin = isRunning ? timer->destTime : Now(useServerTime);
  SetTimer(key, begin.AddMinutes(minutes), useServerTime);
}

// ---- patterns ----

std::string TimerManager::GetDefaultTimeFormat(TimeSpan span) {
  if (span.Days() != 0) return "d'd 'h'h'";
  return span.Hours() != 0 ? "h'h 'm'm'" : "m'm'";
}
std::string TimerManager::GetDaysTimeFormat(TimeSpan span) { return span.Days() != 0 ? "d'd 'h'h'" : "h'h 'm'm'"; }
std::string TimerManager::GetHeartTimeFormat(TimeSpan span) {
  return span.Hours() >= 1 ? GetDefaultTimeFormat(span) : "mm\\:ss";
}

std::string TimerManager::GetRewardTimeFormat(TimeSpan span) {
  const int days = span.Days(), hours = span.Hours(), minutes = span.Minutes();
  // Seconds do not count here, so 2 days and 30 seconds still read "2 Day".
  if (days >= 1 && hours == 0 && minutes == 0) return "d' Day'";
  std::string format = days >= 1 ? "d'd '" : "";
  if (hours >= 1) format += hours >= 10 ? "hh'h '" : "h'h '";
  // Minutes are left out beside days: 1 day, 5 hours and 7 minutes read "1d 5h ", but 15 hours and
  // 7 minutes read "15h 07m".
  if (minutes >= 1 && days == 0) format += "mm'm'";
  return format;
}

}  // namespace Utility
