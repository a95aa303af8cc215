#pragma once

#include <string_view>

#include "engine/data/Date.h"

// The server's clock as people read it: in their own zone, and as the text of a day. What happens once a day keeps such
// a text: DateTimeCustomHelper::GetServerTimeString("yyyy-MM-dd").
class DateTimeCustomHelper {
 public:
  // In the device's zone.
  static engine::Date GetServerTime();
  static std::string GetServerTimeString(std::string_view format = {}) { return GetServerTime().Text(format); }
  static std::string GetServerTimeStringWithAddDays(std::string_view format, int addDays) {
    return GetServerTime().AddDays(addDays).Text(format);
  }
  // By the device's own clock.
  static std::string GetDateTimeNowString(std::string_view format = {}) { return engine::Date::Now().Text(format); }
};

// The same clock with the shift that a cheater keeps on this device.
class ServerTimeManager {
 public:
  static engine::Date UtcNow();
  // Eight hours behind, summer and winter.
  static engine::Date PacificNow() { return UtcNow().AddHours(-8); }
  // In the device's zone, and by the device's clock as long as no server has answered.
  static engine::Date Now();
  static engine::Date Today() { return Now().Midnight(); }
  // In the device's zone, by that clock alone.
  static engine::Date GetLocalTime(bool useServerTime) {
    return useServerTime ? UtcNow().ToLocal() : engine::Date::Now();
  }

  // When the game was begun or returned to last, by either clock and in the device's zone.
  static engine::Date GetMostRecentStartTime(bool useServerTime);
  static void RecordStart();

  // UTC; now, if it was never set.
  static engine::Date LastPlayedServerTime();
  static void SetLastPlayed();
};

// The same clock with the shift that a cheater keeps on this device.
class ClientTime {
 public:
  static engine::Date GetClientTime(bool ignoreServerJumpSec = false);
  static int JumpSec();
  static void SetJumpSec(int seconds);
};

// "2 days" for more than one, then "05:04:03", and the last text, if there is one, when nothing remains.
std::string ToRemainTimeText(engine::TimeSpan remainTime, const std::string& localizedDayFormat,
                             const std::string& localizedEndTimeText);
