#include "spare/logs/TimeTracker.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "foundation/Debugger.h"

namespace analytics {

void TimeTracker::CheckPoint(std::string message) {
  const std::int64_t now = TotalElapsedTime(), last = traces_.empty() ? 0 : traces_.back().totalTime;
  traces_.push_back({now, now - last, std::move(message)});
}

std::string TimeTracker::TraceText() const {
  std::string text;
  for (std::size_t i = 1; i <= traces_.size(); ++i)
    text += fmt::format(" {} {}", traces_[i - 1].elapsedTime, i == traces_.size() || i % 10 == 0 ? '\n' : '|');
  text += "\n[Detailed]\n";
  for (std::size_t i = 1; i <= traces_.size(); ++i)
    text += fmt::format("[{}] {}: {}ms\n", i, traces_[i - 1].message, traces_[i - 1].elapsedTime);
  return text;
}

std::vector<std::vector<std::int64_t>> TimeTracker::ExportTarpanLog() const {
  static constexpr std::size_t width = 15;
  std::vector<std::vector<std::int64_t>> rows(1);
  for (const TimeTrace& trace : traces_) {
    if (rows.back().size() == width) rows.emplace_back();
    rows.back().push_back(trace.elapsedTime);
  }
  return rows;
}

std::string ANRLoggingTimeTracker::ExportDebugLog() const {
  const std::string head = fmt::format("TimeTracker_{} : Total {}ms", Name, TotalElapsedTime());
  return TimeTraces().size() < 2 ? head : head + "\n" + TraceText();
}

void ANRLoggingTimeTracker::TrySendLog() {
  CheckPoint(Name + " :: End Process");
  const std::int64_t total = TotalElapsedTime();
  if (total <= SecondWarnMilliSeconds) return;
  const bool isFirst = total > FirstWarnMilliSeconds;
  const std::string message =
      fmt::format("ANRLoggingTimeTracker_{}_{}Warn The process took more than {} ms.", Name,
                  isFirst ? "First" : "Second", isFirst ? FirstWarnMilliSeconds : SecondWarnMilliSeconds);
  Debugger::Assert(false, message);
  AnalyticsHelper::LogEvent("custom_assert", message);
}

}  // namespace analytics
