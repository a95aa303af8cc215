#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "foundation/Host.h"
#include "platform/Profile.h"
#include "spare/containers/SimplePool.h"

namespace analytics {

// Measures one piece of work with check points on the way.
class TimeTracker {
 public:
  struct TimeTrace {
    std::int64_t totalTime, elapsedTime;  // milliseconds since the start, and since the check point before
    std::string message;
  };

  explicit TimeTracker(std::string name) : Name(std::move(name)) {}
  virtual ~TimeTracker() = default;
  void CheckPoint(std::string message);
  void Stop() { stoppedAt_ = Now(); }
  // From zero. The check points stay.
  void Restart() {
    startedAt_ = Now();
    stoppedAt_.reset();
  }
  void ForgetCheckPoints() { traces_.clear(); }

  std::int64_t TotalElapsedTime() const {
    return engine::ToMicroseconds(stoppedAt_.value_or(Now()) - startedAt_) / 1000;
  }
  const std::vector<TimeTrace>& TimeTraces() const { return traces_; }
  // For people: all times at a glance, then each with its message.
  virtual std::string ExportDebugLog() const { return "TimeTracker_" + Name + "\n" + TraceText(); }
  // For tables: the times in rows of fifteen.
  std::vector<std::vector<std::int64_t>> ExportTarpanLog() const;

  std::string Name;

 protected:
  std::string TraceText() const;

 private:
  static double Now() { return World::Current().clock.Real(); }

  double startedAt_ = Now();
  std::optional<double> stoppedAt_;
  std::vector<TimeTrace> traces_;
};

// Writes its report when it goes.
class AutoTimeTracker : public TimeTracker {
 public:
  using TimeTracker::TimeTracker;
  ~AutoTimeTracker() override;
};

// The same for developers. For anybody else it measures nothing.
class DebugTimeTracker {
 public:
  explicit DebugTimeTracker(std::string name, bool isDebugMode = Profile::IsEnableCheat());
  ~DebugTimeTracker();
  void CheckPoint(std::string message);
  std::string ExportDebugLog() const { return tracker_ ? tracker_->ExportDebugLog() : ""; }

 private:
  std::optional<TimeTracker> tracker_;
};

// Trackers by key, for work that begins in one place and ends in another.
class TimeTrackerHolder {
 public:
  // In place of the one that had the key. Without a name it is called like the key.
  TimeTracker& StartTimeCheck(const std::string& key, const std::string& name = {});
  // Nothing without such a key.
  TimeTracker* GetTimeTracker(const std::string& key);
  TimeTracker* CheckTime(const std::string& key, std::string endTaskName);
  // Writes its report.
  void EndTimeTracking(const std::string& key);
  void Clear() { trackers_.clear(); }

 private:
  std::map<std::string, TimeTracker> trackers_;
};

// The same for work that must not hold up the game. Whoever does it gets one and holds it until the end. If that took
// too long, those who listen hear of it.
class ANRLoggingTimeTracker : public TimeTracker, public utility::IPoolable {
 public:
  static constexpr int FirstWarnMilliSeconds = 2500, SecondWarnMilliSeconds = 1250;

  // Of the milliseconds given, the most that were passed are told.
  static auto Get(std::string name, std::vector<int> thresholds = {FirstWarnMilliSeconds, SecondWarnMilliSeconds}) {
    auto tracker = utility::PoolHelper::Get<ANRLoggingTimeTracker>();
    tracker->Name = std::move(name);
    tracker->thresholds_ = std::move(thresholds);
    return tracker;
  }
  // With the name and the milliseconds. The log and those who count events are among the listeners.
  static Event<const std::string&, int>& OnWarn();

  ANRLoggingTimeTracker() : TimeTracker("Temp") {}
  std::string ExportDebugLog() const override;
  void TrySendLog();

  void OnPrepared() override { Restart(); }
  void OnAbandoned() override {
    TrySendLog();
    ForgetCheckPoints();
  }

 private:
  std::vector<int> thresholds_;
};

}  // namespace analytics
using analytics::ANRLoggingTimeTracker;
using analytics::AutoTimeTracker;
using analytics::DebugTimeTracker;
using analytics::TimeTracker;
using analytics::TimeTrackerHolder;
