/*
 * Sets the world's clock to chosen UTC moments and reads it back through the server time, local
 * time and remaining time helpers. The fixture opens the preferences before any of them is used.
 * The first test moves the clock between calls, which shows which answers follow the device and
 * which stay where they were.
 */
#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "spare/dates/ServerTimeManager.h"
#include "spare/dates/TSNTime.h"
#include "tests/spare/dates/TimeZone.h"

using engine::Date;

namespace {

struct ClocksTest : testing::Test {
  ClocksTest() { engine::Preferences::Open(); }
  World world;
};

// East of Greenwich it is already the next day.
TEST_F(ClocksTest, KnowsTheDayWhereThePlayerLives) {
  // In this notation the sign is reversed: -14 means 14 hours ahead of UTC, so 11:05 on the 18th
  // is 01:05 on the 19th.
  const TimeZone fourteenHoursAhead("XXX-14");
  world.clock.SetUtc(Date(2026, 8, 18, 11, 5).ticks);
  EXPECT_EQ(ServerTimeManager::Today(), Date(2026, 8, 19));
  // Eight hours behind UTC even in August, so no daylight saving is applied.
  EXPECT_EQ(ServerTimeManager::PacificNow(), Date(2026, 8, 18, 3, 5));
  EXPECT_EQ(DateTimeCustomHelper::GetServerTimeString(), "08/19/2026 01:05:00");
  EXPECT_EQ(DateTimeCustomHelper::GetServerTimeStringWithAddDays("yyyy-MM-dd", -1), "2026-08-18");
  ServerTimeManager::SetLastPlayed();
  // Until a server answers, only one of them follows the device.
  world.clock.SetUtc(Date(2026, 9, 1, 9).ticks);
  EXPECT_EQ(ServerTimeManager::Now(), Date(2026, 9, 1, 23));
  EXPECT_EQ(ServerTimeManager::GetLocalTime(true), Date(2026, 8, 19, 1, 5));
  EXPECT_EQ(ServerTimeManager::LastPlayedServerTime(), Date(2026, 8, 18, 11, 5));
  ServerTimeManager::RecordStart();
  world.clock.SetUtc(Date(2026, 9, 2, 9).ticks);
  // The start was recorded at 09:00 UTC, which is 23:00 here. Moving the clock a day further does
  // not change it.
  EXPECT_EQ(ServerTimeManager::GetMostRecentStartTime(false), Date(2026, 9, 1, 23));
  EXPECT_EQ(ServerTimeManager::GetMostRecentStartTime(true), Date(2026, 8, 19, 1, 5));
}

TEST_F(ClocksTest, SaysWhatRemains) {
  const auto text = [](double seconds) {
    return ToRemainTimeText(engine::TimeSpan::OfSeconds(seconds), "{0} days", "over");
  };
  // Exactly one day already reads as two, while less than a day is shown as a clock.
  EXPECT_EQ(text(86400), "2 days");
  EXPECT_EQ(text(5 * 3600 + 4 * 60 + 3), "05:04:03");
  EXPECT_EQ(text(0), "over");
}

TEST_F(ClocksTest, SomeTimePassesWhateverTheGamesSpeed) {
  // With the scale at 0 the scaled time would stand still, but the two seconds stepped still
  // count.
  world.clock.timeScale = 0;
  const float before = TSNTime::UnscaledTime();
  world.Step(2);
  EXPECT_FLOAT_EQ(TSNTime::UnscaledTime() - before, 2);
}

}  // namespace
