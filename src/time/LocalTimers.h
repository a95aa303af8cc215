#pragma once

#include <optional>
#include <string>

#include "engine/data/Date.h"

namespace Utility {

// Countdowns under keys of the caller's own, in the device's zone. The game's own countdowns are TimerTypeImpl's.
class TimerManager {
 public:
  struct Timer {
    engine::Date destTime;
    bool useServerTime = true;  // or the device's clock

    engine::TimeSpan Span() const;  // that remains
    bool IsDone() const { return Span().ticks <= 0; }
  };

  static void SetTimer(const std::string& key, engine::Date dest, bool useServerTime);
  // Nothing too for a text that cannot be read.
  static std::optional<Timer> GetTimer(const std::string& key);
  static void RemoveTimer(const std::string& key);
  // A running one gets longer, any other begins now.
  static void AddTimeToTimer(const std::string& key, int minutes, bool useServerTime);

  // ---- patterns for TimeSpan::Text, no finer than a player wants to know ----

  static std::string GetDefaultTimeFormat(engine::TimeSpan span);  // "1d 5h", "3h 7m", "7m"
  static std::string GetDaysTimeFormat(engine::TimeSpan span);     // "1d 5h", "0h 7m"
  static std::string GetHeartTimeFormat(engine::TimeSpan span);    // "3h 7m", "07:05"
  static std::string GetRewardTimeFormat(engine::TimeSpan span);   // "2 Day", "1d 5h ", "15h 07m"
};

}  // namespace Utility
