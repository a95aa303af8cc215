#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/Host.h"

namespace analytics {

// Measures one piece of work with check points on the way.
class TimeTracker {
 public:
  struct TimeTrace {
    std::int64_t totalTime, elapsedTime;  // milliseconds since the start, and since the check point before
    std::string message;
  };

  explicit TimeTracker(std::string name) : Name(std::move(name)) {}
  void CheckPoint(std::string message);
  // The check points stay.
  void Restart() { startedAt_ = Now(); }

  std::int64_t TotalElapsedTime() const { return engine::ToMicroseconds(Now() - startedAt_) / 1000; }
  const std::vector<TimeTrace>& TimeTraces() const { return traces_; }
  // For people: all times at a glance, then each with its message.
  std::string ExportDebugLog() const { return "TimeTracker_" + Name + "\n" + TraceText(); }
  // For tables: the times in rows of fifteen.
  std::vector<std::vector<std::int64_t>> ExportTarpanLog() const;

  std::string Name;

 protected:
  std::string TraceText() const;

 private:
  static double Now() { return World::Current().clock.Real(); }

  double startedAt_ = Now();
  std::vector<TimeTrace> traces_;
};

// The same for work that must not hold up the game. When it goes, it tells the log and those who count events if that
// took too long.
class ANRLoggingTimeTracker : public TimeTracker {
 public:
  static constexpr int FirstWarnMilliSeconds = 2500, SecondWarnMilliSeconds = 1250;

  using TimeTracker::TimeTracker;
  ANRLoggingTimeTracker(const ANRLoggingTimeTracker&) = delete;
  ~ANRLoggingTimeTracker();

  std::string ExportDebugLog() const;
};

}  // namespace analytics
using analytics::ANRLoggingTimeTracker;
using analytics::TimeTracker;
