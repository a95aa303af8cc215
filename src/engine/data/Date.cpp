#include "engine/data/Date.h"

#include <fmt/format.h>

#include <array>
#include <chrono>
#include <cmath>
#include <ctime>
#include <stdexcept>

#include "engine/core/World.h"
#include "engine/data/DatePattern.h"
#include "engine/data/Json.h"

namespace engine {

static constexpr std::int64_t ticksPerDay = 86400 * ticksPerSecond;
static constexpr std::int64_t ticksPerMillisecond = ticksPerSecond / 1000;
static constexpr DateTicks lastTicks = 3'155'378'975'999'999'999;

// Whole units since 1970, those before it rounded down.
static std::int64_t SinceEpoch(DateTicks ticks, std::int64_t unit) {
  const std::int64_t since = ticks - yearOneToEpoch;
  return since / unit - (since % unit < 0);
}

static std::chrono::sys_days DayOf(Date date) {
  return std::chrono::sys_days(std::chrono::days(SinceEpoch(date.ticks, ticksPerDay)));
}
static std::chrono::year_month_day CalendarOf(Date date) { return DayOf(date); }

TimeSpan TimeSpan::OfSeconds(double seconds) { return {std::llround(seconds * ticksPerSecond)}; }

std::string TimeSpan::Text(std::string_view pattern) const { return SpanText(*this, pattern); }

Date::Date(int year, int month, int day, int hour, int minute, int second, int millisecond) {
  const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                         std::chrono::day(static_cast<unsigned>(day))};
  const auto within = [](int value, int end) { return value >= 0 && value < end; };
  if (year < 1 || year > 9999 || !date.ok() || !within(hour, 24) || !within(minute, 60) || !within(second, 60) ||
      !within(millisecond, 1000))
    throw std::out_of_range(
        fmt::format("there is no {}-{:02}-{:02} {}:{:02}:{:02}", year, month, day, hour, minute, second));
  ticks = yearOneToEpoch + std::chrono::sys_days(date).time_since_epoch().count() * ticksPerDay +
          ((hour * 60 + minute) * 60 + second) * ticksPerSecond + millisecond * ticksPerMillisecond;
}

Date Date::UtcNow() { return Date(World::Current().clock.Utc()); }
Date Date::Now() { return UtcNow().ToLocal(); }
Date Date::Today() { return Now().Midnight(); }
Date Date::Max() { return Date(lastTicks); }
Date Date::FromUnixMilliseconds(std::int64_t milliseconds) {
  return Date(yearOneToEpoch + milliseconds * ticksPerMillisecond);
}

std::int64_t Date::UnixSeconds() const { return SinceEpoch(ticks, ticksPerSecond); }
std::int64_t Date::UnixMilliseconds() const { return SinceEpoch(ticks, ticksPerMillisecond); }

// Whoever travels keeps the program open: localtime_r alone would go on in the zone of the start.
Date Date::ToLocal() const {
  tzset();
  const std::time_t seconds = UnixSeconds();
  std::tm local{};
  localtime_r(&seconds, &local);
  return *this + TimeSpan{local.tm_gmtoff * ticksPerSecond};
}

Date Date::ToUtc() const {
  std::tm local{};
  local.tm_year = Year() - 1900;
  local.tm_mon = Month() - 1;
  local.tm_mday = Day();
  local.tm_hour = Hour();
  local.tm_min = Minute();
  local.tm_sec = Second();
  local.tm_isdst = -1;
  mktime(&local);
  return *this - TimeSpan{local.tm_gmtoff * ticksPerSecond};
}

int Date::Year() const { return static_cast<int>(CalendarOf(*this).year()); }
int Date::Month() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(*this).month())); }
int Date::Day() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(*this).day())); }
int Date::DayOfWeek() const { return static_cast<int>(std::chrono::weekday(DayOf(*this)).c_encoding()); }
TimeSpan Date::TimeOfDay() const { return {ticks % ticksPerDay}; }

Date Date::AddMonths(int months) const {
  const std::chrono::year_month_day date = CalendarOf(*this);
  const auto month = date.year() / date.month() + std::chrono::months(months);
  const std::chrono::year_month_day last = month / std::chrono::last;
  const unsigned day = std::min(static_cast<unsigned>(date.day()), static_cast<unsigned>(last.day()));
  return Date(static_cast<int>(month.year()), static_cast<int>(static_cast<unsigned>(month.month())),
              static_cast<int>(day)) +
         TimeOfDay();
}

std::string Date::Text(std::string_view pattern) const { return DateText(*this, pattern); }
std::optional<Date> Date::Parse(std::string_view text, std::string_view pattern) { return ParseDate(text, pattern); }

std::optional<Date> Date::ParseAny(std::string_view text) {
  static constexpr std::array days = {"yyyy-M-d",   "yyyy/M/d",    "M/d/yyyy",
                                      "d MMM yyyy", "MMM d, yyyy", "ddd, d MMM yyyy"};
  static constexpr std::array times = {"", " H:m:s.FFFFFFFK", " H:mK", " h:m:s tt", " h:m tt", " H:m:s 'GMT'"};
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  std::string spaced(text);
  if (const auto t = text.find('T'); t != text.npos && t > 0 && text[t - 1] >= '0' && text[t - 1] <= '9')
    spaced[t] = ' ';
  for (const std::string day : days)
    for (const char* time : times)
      if (const auto date = Parse(spaced, day + time)) return date;
  return std::nullopt;
}

Json Date::ToJson() const { return Text("yyyy-MM-dd'T'HH:mm:ss.FFFFFFF'Z'"); }

void Date::FromJson(const Json& json) {
  const auto date = ParseAny(json.AsText());
  if (!date) throw std::runtime_error("a date was expected, not " + json.Text());
  *this = *date;
}

}  // namespace engine
