/*
 * Measures work by check points and turns them into reports. A tracker collects its times in
 * CheckPoint, and the text and table exports only read them. Around it stand several owners: one
 * that reports when destroyed, one that is empty unless debugging, one that keeps trackers by key,
 * and a pooled one that also warns when a time limit was passed.
 */
#include "spare/logs/TimeTracker.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "foundation/Debugger.h"
#include "foundation/TSNLogger.h"
#include "spare/logs/ColoredDebug.h"

namespace analytics {

void TimeTracker::CheckPoint(std::string message) {
  // Check points at 120 and 200 ms store 120 and 80 as their own times. After Restart the old
  // check points must be forgotten before a new one is set, or the difference is taken from a
  // total of the earlier run.
  const std::int64_t now = TotalElapsedTime(), last = traces_.empty() ? 0 : traces_.back().totalTime;
  traces_.push_back({now, now - last, std::move(message)});
}

std::string TimeTracker::TraceText() const {
  std::string text;
  // Counting from 1 lets every tenth time and the last one end the line, while the others are
  // followed by a bar.
  for (std::size_t i = 1; i <= traces_.size(); ++i)
    text += fmt::format(" {} {}", traces_[i - 1].elapsedTime, i == traces_.size() || i % 10 == 0 ? '\n' : '|');
  text += "\n[Detailed]\n";
  for (std::size_t i = 1; i <= traces_.size(); ++i)
    text += fmt::format("[{}] {}: {}ms\n", i, traces_[i - 1].message, traces_[i - 1].elapsedTime);
  return text;
}

std::vector<std::vector<std::int64_t>> TimeTracker::ExportTarpanLog() const {
  static constexpr std::size_t width = 15;
  // Begins with one row so that back() is valid, which means that no check points give one empty
  // row. A new row is opened only when a time needs it: 15 times fill one row, and 16 make a
  // second with one entry.
  std::vector<std::vector<std::int64_t>> rows(1);
  for (const TimeTrace& trace : traces_) {
    if (rows.back().size() == width) rows.emplace_back();
    rows.back().push_back(trace.elapsedTime);
  }
  return rows;
}

// ---- reports ----

static void Finish(TimeTracker& tracker, bool isForDevelopers) {
  // Closes the last stretch, which would otherwise not show among the times.
  tracker.CheckPoint(tracker.Name + " :: End Process");
  if (isForDevelopers)
    ColoredDebug::Log(tracker.ExportDebugLog(), DebugColor::Cyan);
  else
    TSNLogger::Log(tracker.ExportDebugLog());
}

// The TimeTracker part is still whole at this point, so the report can read its check points.
AutoTimeTracker::~AutoTimeTracker() { Finish(*this, Profile::IsEnableCheat()); }

DebugTimeTracker::DebugTimeTracker(std::string name, bool isDebugMode) {
  if (isDebugMode) tracker_.emplace(std::move(name));
}
DebugTimeTracker::~DebugTimeTracker() {
  if (tracker_) Finish(*tracker_, true);
}
void DebugTimeTracker::CheckPoint(std::string message) {
  if (tracker_) tracker_->CheckPoint(std::move(message));
}

// ---- by key ----

TimeTracker& TimeTrackerHolder::StartTimeCheck(const std::string& key, const std::string& name) {
  // A tracker already under the key is overwritten without a report, and pointers to it then show
  // the new one.
  return trackers_.insert_or_assign(key, TimeTracker(name.empty() ? key : name)).first->second;
}
TimeTracker* TimeTrackerHolder::GetTimeTracker(const std::string& key) {
  const auto found = trackers_.find(key);
  return found == trackers_.end() ? nullptr : &found->second;
}
TimeTracker* TimeTrackerHolder::CheckTime(const std::string& key, std::string endTaskName) {
  TimeTracker* tracker = GetTimeTracker(key);
  if (tracker) tracker->CheckPoint(std::move(endTaskName));
  return tracker;
}
void TimeTrackerHolder::EndTimeTracking(const std::string& key) {
  // Taking the entry out ends the tracking, so the key is unknown afterwards. An unknown key gives
  // an empty node and no report.
  if (const auto ended = trackers_.extract(key)) TSNLogger::Log(ended.mapped().ExportDebugLog());
}

// ---- work that took too long ----

std::string ANRLoggingTimeTracker::ExportDebugLog() const {
  const std::string head = fmt::format("TimeTracker_{} : Total {}ms", Name, TotalElapsedTime());
  // TrySendLog sets a closing check point, and a single one would only repeat the total.
  return TimeTraces().size() < 2 ? head : head + "\n" + TraceText();
}

static void LogWarning(const std::string& name, int milliseconds) {
  const std::string message =
      fmt::format("ANRLoggingTimeTracker_{}_{}Warn The process took more than {} ms.", name,
                  milliseconds < ANRLoggingTimeTracker::FirstWarnMilliSeconds ? "Second" : "First", milliseconds);
  Debugger::Assert(false, message);
  AnalyticsHelper::LogEvent("custom_assert", message);
}

Event<const std::string&, int>& ANRLoggingTimeTracker::OnWarn() {
  struct Listeners {
    // Added when the listeners are made, on the first use of OnWarn, so a warning is logged even
    // if nobody else listens.
    Listeners() { warned.Add(LogWarning); }
    Event<const std::string&, int> warned;
  };
  return World::Current().Own<Listeners>().warned;
}

void ANRLoggingTimeTracker::TrySendLog() {
  CheckPoint(Name + " :: End Process");
  int passed = 0;
  // The limits may be in any order, and only the highest one passed is told: 3000 ms tells 2500,
  // 2000 ms tells 1250, and exactly 1250 ms tells nothing.
  for (const int threshold : thresholds_)
    if (TotalElapsedTime() > threshold) passed = std::max(passed, threshold);
  if (passed > 0) OnWarn()(Name, passed);
  TSNLogger::Log(ExportDebugLog());
}

}  // namespace analytics
