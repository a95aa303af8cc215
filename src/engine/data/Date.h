#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Clock.h"

namespace engine {

class Json;

// A length of time in steps of 100 ns; it may be negative.
struct TimeSpan {
  std::int64_t ticks = 0;

  static TimeSpan OfSeconds(double seconds);
  static TimeSpan OfMilliseconds(double milliseconds) { return OfSeconds(milliseconds / 1000); }
  static TimeSpan OfMinutes(double minutes) { return OfSeconds(minutes * 60); }
  static TimeSpan OfHours(double hours) { return OfSeconds(hours * 3600); }
  static TimeSpan OfDays(double days) { return OfSeconds(days * 86400); }

  // The whole of it in one unit.
  double TotalSeconds() const { return static_cast<double>(ticks) / ticksPerSecond; }
  double TotalMinutes() const { return TotalSeconds() / 60; }
  double TotalHours() const { return TotalSeconds() / 3600; }
  double TotalDays() const { return TotalSeconds() / 86400; }
  // As a clock shows it: hours from 0 to 23, minutes and seconds from 0 to 59.
  int Days() const { return static_cast<int>(ticks / (86400 * ticksPerSecond)); }
  int Hours() const { return static_cast<int>(ticks / (3600 * ticksPerSecond) % 24); }
  int Minutes() const { return static_cast<int>(ticks / (60 * ticksPerSecond) % 60); }
  int Seconds() const { return static_cast<int>(ticks / ticksPerSecond % 60); }

  // "hh\\:mm\\:ss", "d'd 'h'h'"; without a pattern "1.02:03:04", with the fraction if there is one.
  std::string Text(std::string_view pattern = "c") const;

  friend auto operator<=>(const TimeSpan&, const TimeSpan&) = default;
  friend TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
  friend TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }
  friend TimeSpan operator-(TimeSpan a) { return {-a.ticks}; }
};

// A date with its time of day, from year 1 to 9999. Whether it is UTC or the device's time, its owner knows. The
// program's clock gives the present one.
struct Date {
  DateTicks ticks = 0;

  Date() = default;
  explicit Date(DateTicks ticks) : ticks(ticks) {}
  // Throws when there is no such moment.
  Date(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);

  static Date UtcNow();
  static Date Now();    // in the device's zone
  static Date Today();  // the same at midnight
  static Date FromUnixSeconds(std::int64_t seconds) { return FromUnixMilliseconds(seconds * 1000); }
  static Date FromUnixMilliseconds(std::int64_t milliseconds);
  static Date Max();

  std::int64_t UnixSeconds() const;
  std::int64_t UnixMilliseconds() const;
  Date ToLocal() const;  // of a UTC date
  Date ToUtc() const;    // of one in the device's zone

  int Year() const;
  int Month() const;      // from 1
  int Day() const;        // from 1
  int DayOfWeek() const;  // Sunday is 0
  int Hour() const { return TimeOfDay().Hours(); }
  int Minute() const { return TimeOfDay().Minutes(); }
  int Second() const { return TimeOfDay().Seconds(); }
  TimeSpan TimeOfDay() const;
  Date Midnight() const { return *this - TimeOfDay(); }

  Date AddDays(double days) const { return *this + TimeSpan::OfDays(days); }
  Date AddHours(double hours) const { return *this + TimeSpan::OfHours(hours); }
  Date AddMinutes(double minutes) const { return *this + TimeSpan::OfMinutes(minutes); }
  Date AddSeconds(double seconds) const { return *this + TimeSpan::OfSeconds(seconds); }
  Date AddMonths(int months) const;  // the last day of a month that is too short

  // "yyyy-MM-dd HH:mm:ss", "d. MMM HH:mm"; names are English whatever the device's language.
  std::string Text(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;
  // Exactly in that pattern, or nothing.
  static std::optional<Date> Parse(std::string_view text, std::string_view pattern = "yyyy-MM-dd HH:mm:ss");
  // In any of the usual forms: "2024-01-31", "2024-01-31T05:06:07.89Z", "01/31/2024 05:06:07", "5:06 PM" behind a date.
  static std::optional<Date> ParseAny(std::string_view text);

  // JSON texts hold dates in the ISO form; one that names its zone is read as UTC.
  Json ToJson() const;
  void FromJson(const Json& json);

  friend auto operator<=>(const Date&, const Date&) = default;
  friend Date operator+(Date date, TimeSpan span) { return Date(date.ticks + span.ticks); }
  friend Date operator-(Date date, TimeSpan span) { return Date(date.ticks - span.ticks); }
  friend TimeSpan operator-(Date a, Date b) { return {a.ticks - b.ticks}; }
};

}  // namespace engine
