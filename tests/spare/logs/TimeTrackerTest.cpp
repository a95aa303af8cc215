/*
 * Drives the time trackers with the clock of a test world, so that no test has to wait.
 * Checkpoints become lines of a report, which is either asked for directly or written to the
 * engine's log when a tracker ends. The trackers that watch for long work log an event or call a
 * listener instead, once their block is left.
 */
#include "spare/logs/TimeTracker.h"

#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"
#include "spare/logs/ColoredDebug.h"
#include "tests/analytics/EventLog.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct TimeTrackerTest : testing::Test {
  TimeTrackerTest() { engine::Preferences::Open(); }
  World world;
  EventLog log;
};

TEST_F(TimeTrackerTest, TellsHowLongEachStepTook) {
  TimeTracker tracker("load");
  EXPECT_EQ(tracker.ExportDebugLog(), "TimeTracker_load\n\n[Detailed]\n");
  world.Step(0.12);
  tracker.CheckPoint("parse");
  world.Step(0.035);
  tracker.CheckPoint("build");
  EXPECT_EQ(tracker.ExportDebugLog(),
            "TimeTracker_load\n 120 | 35 \n\n[Detailed]\n[1] parse: 120ms\n[2] build: 35ms\n");
  // Two checkpoints are there already, so 29 more make 31, which are cut into parts of 15, 15 and
  // 1.
  for (int i = 2; i < 31; ++i) tracker.CheckPoint("more");
  EXPECT_THAT(tracker.ExportTarpanLog(), ElementsAre(testing::SizeIs(15), testing::SizeIs(15), testing::SizeIs(1)));
}

TEST_F(TimeTrackerTest, WarnsOfWorkThatHeldUpTheGame) {
  // A limit must be passed, not just reached: 1.25 seconds is still silent and 2.5 still gives
  // SecondWarn.
  const std::pair<double, const char*> cases[]{
      {1.25, ""}, {1.251, "SecondWarn"}, {2.5, "SecondWarn"}, {2.501, "First"}};
  for (const auto& [seconds, warning] : cases) {
    {
      // The tracker judges the time when it is destroyed, so the block must close before the log
      // is read.
      const auto tracker = ANRLoggingTimeTracker::Get("load");
      world.Step(seconds);
    }
    const std::vector<std::string> told = log.Take();
    if (*warning)
      EXPECT_THAT(told, ElementsAre(HasSubstr(warning))) << seconds;
    else
      EXPECT_THAT(told, IsEmpty());
  }
  std::vector<int> heard;
  ANRLoggingTimeTracker::OnWarn().Add([&](const std::string& name, int milliseconds) {
    EXPECT_EQ(name, "save");
    heard.push_back(milliseconds);
  });
  // 100 ms stays under both limits, 300 passes 200, and 500 passes both but reports only 400. The
  // listener gets the limit, not the time taken.
  for (const double seconds : {0.1, 0.3, 0.5}) {
    const auto tracker = ANRLoggingTimeTracker::Get("save", {200, 400, 100});
    world.Step(seconds);
  }
  EXPECT_THAT(heard, ElementsAre(200, 400));
}

TEST_F(TimeTrackerTest, ReportsAreWrittenAtTheEnd) {
  std::string written;
  const int listener = engine::Log::AddListener([&](const engine::Log::Line& line) { written += line.text; });
  const auto taken = [&] { return std::exchange(written, {}); };
  TSNLogger::SetEnableLocalLog(true);
  {
    // The temporary dies at the end of this statement, which adds the second line and writes the
    // report.
    AutoTimeTracker("load").CheckPoint("parse");
  }
  EXPECT_THAT(taken(), HasSubstr("[1] parse: 0ms\n[2] load :: End Process"));

  TimeTrackerHolder trackers;
  // Stopped at once, the tracker does not count the second that follows, hence 0 ms below.
  trackers.StartTimeCheck("level").Stop();
  world.Step(1);
  EXPECT_TRUE(trackers.CheckTime("level", "drawn"));
  EXPECT_FALSE(trackers.CheckTime("lobby", "drawn"));
  trackers.EndTimeTracking("level");
  EXPECT_THAT(taken(), AllOf(HasSubstr("TimeTracker_level"), HasSubstr("[1] drawn: 0ms")));
  EXPECT_FALSE(trackers.GetTimeTracker("level"));
  TSNLogger::SetEnableLocalLog(false);

  ColoredDebug::EnablePrefix.Set(1);
  for (const bool isDebugMode : {false, true}) {
    DebugTimeTracker tracker("save", isDebugMode);
    tracker.CheckPoint("packed");
    EXPECT_EQ(tracker.ExportDebugLog().empty(), !isDebugMode);
  }
  EXPECT_THAT(taken(), AllOf(testing::StartsWith("#####################TimeTracker_save"), HasSubstr("packed")));
  EXPECT_EQ(ColoredDebug::GetHtmlColorCode(DebugColor::Orange), "FAD656");
  // The listener refers to the local written and must not outlive it.
  engine::Log::RemoveListener(listener);
}

}  // namespace
