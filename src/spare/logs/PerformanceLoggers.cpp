/*
 * Sends events on how smoothly pages and levels run and how long the start took. Page loggers
 * report each entering and leaving and share one Movements in the current World. The play logger
 * is a routine that measures one stretch of ten seconds after another, and the loading logger
 * counts the run when it is made and reports at most once.
 */
#include "spare/logs/PerformanceLoggers.h"

#include <utility>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Text.h"
#include "foundation/PlayerPrefs.h"
#include "gamelog/MercanStage.h"

using engine::NumberText;

namespace CommonLog {

static constexpr const char* eventName = "Performanceinfo";

// 1 for the first time on each day.
static int CountToday(const std::string& countKey, const std::string& dateKey) {
  const DateTimePlayerPrefs date(dateKey);
  const IntPlayerPrefs count(countKey);
  // With 4 stored yesterday, the first call today gives 1 and the next gives 2. A stored date
  // later than today, as after the clock was set back, is not a new day, so the count goes on.
  const bool isNewDay = date.Get() < engine::Date::Today();
  count.Set(isNewDay ? 1 : count.Get() + 1);
  if (isNewDay) date.Set(engine::Date::Today());
  return count.Get();
}

static const engine::Clock& Clock() { return World::Current().clock; }
static std::string FpsText(int frames, double seconds) {
  // 590 frames in 10 seconds give 59. Without any time passed the answer is 0 instead of a
  // division by zero.
  return NumberText(seconds > 0 ? frames / seconds : 0, "0.00");
}

// ---- pages ----

// Of this run of the program.
struct Movements {
  // Counted when the Movements are made, so later page events of the same World carry the same
  // order.
  const int connectionOrder =
      CountToday("PERFORMANCE_INFO_LOGGER_CONNECTION_ORDER", "PERFORMANCE_INFO_LOGGER_CONNECTION_ORDER_DATE");
  int count = 0;
};

PerformanceInfoLogger::PerformanceInfoLogger(std::string where) : where_(std::move(where)) { Enter(); }

void PerformanceInfoLogger::Enter() {
  // A second Enter without a Leave between does nothing, so the count and the start time stay
  // right.
  if (std::exchange(isThere_, true)) return;
  // Must come before Send, which reads the count. Leave does not raise it and reports the number
  // as it stands by then.
  ++World::Current().Own<Movements>().count;
  Send("Enter", {}, {});
  enteredAt_ = Clock().Real();
  firstFrame_ = Clock().Frame();
}

void PerformanceInfoLogger::Leave() {
  if (!std::exchange(isThere_, false)) return;
  const double seconds = Clock().Real() - enteredAt_;
  Send("Leave", NumberText(seconds, "0.00"), FpsText(Clock().Frame() - firstFrame_, seconds));
}

void PerformanceInfoLogger::Send(const char* timing, const std::string& elapsed, const std::string& fps) const {
  const auto& [connectionOrder, count] = World::Current().Own<Movements>();
  AnalyticsHelper::LogEvent(eventName, "movement", connectionOrder, count, timing, where_, elapsed, fps);
}

// ---- play ----

Routine PerformanceInfoPlayLogger::CoLog() {
  static constexpr int seconds = 10;
  const int order = CountToday("PERFORMANCE_INFO_PLAY_LOGGER_ORDER", "PERFORMANCE_INFO_PLAY_LOGGER_ORDER_DATE");
  for (int played = seconds;; played += seconds) {
    const int firstFrame = Clock().Frame();
    const double start = Clock().Real();
    // The wait may last longer than asked, so the rate is taken from the measured time, while
    // `played` goes up in even steps of 10, 20, 30.
    co_await Seconds(seconds);
    AnalyticsHelper::LogEvent(eventName, "performance", order, played, MercanStage::StageName(), moveCount,
                              FpsText(Clock().Frame() - firstFrame, Clock().Real() - start), 0);
  }
}

// ---- the start ----

static const IntPlayerPrefs totalRuns("LOADING_TIME_LOGGER_TOTAL_RUN_COUNT");
static constexpr const char* dailyRunsKey = "LOADING_TIME_LOGGER_DAILY_RUN_COUNT";

LoadingTimeLogger::LoadingTimeLogger() {
  totalRuns.Set(totalRuns.Get() + 1);
  CountToday(dailyRunsKey, "LOADING_TIME_LOGGER_SEND_DATE");
  ApplicationEventHelper::AddListener(*this);
}

void LoadingTimeLogger::SendLog() {
  // A pause sets the same flag, so after one nothing is sent at all.
  if (!std::exchange(isOver_, true))
    AnalyticsHelper::LogEvent("Loadingtime", totalRuns.Get(), IntPlayerPrefs(dailyRunsKey).Get(), Clock().Real());
}

}  // namespace CommonLog
