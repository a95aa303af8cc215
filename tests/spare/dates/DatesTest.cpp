/*
 * Drives calendar logic with a clock that moves only when a test moves it, in a zone nine hours
 * ahead of UTC. Daily rewards and staggered releases are walked through as series of visits, each
 * a number of hours after the one before. The wording of relative dates and the start of a week
 * are checked from tables and fixed dates. Several cases sit close to a midnight, so UTC and local
 * days must not be mixed up.
 */
#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/Host.h"
#include "spare/dates/DailyReward.h"
#include "spare/dates/DateTimeHelper.h"
#include "spare/dates/IncrementalUpdate.h"
#include "tests/spare/dates/TimeZone.h"

using engine::Date;
using engine::Preferences;
using engine::TimeSpan;
using Zandor::DailyReward;
using Zandor::DateTimeHelper;

namespace {

// East of Greenwich: the day begins there nine hours earlier.
struct DatesTest : testing::Test {
  DatesTest() {
    Preferences::Open();
    GoTo(Date(2024, 3, 5, 20, 0));
  }
  void GoTo(Date utc) { world.clock.SetUtc(utc.ticks); }
  // Moves on from the present moment, so successive calls add up.
  void Pass(double hours) { GoTo(Date::UtcNow().AddHours(hours)); }

  // Declared before the world, so the zone is set before the world is built and outlives it.
  const TimeZone seoul{"Asia/Seoul"};
  World world;
};

TEST_F(DatesTest, EachDayHasItsPresent) {
  struct Visit {
    double hours;  // since the last one
    int day;       // 0: nothing is due
  };
  struct Case {
    const char* about;
    DailyReward row;
    std::vector<Visit> visits;
  };
  using enum DailyReward::TimeType;
  // Without isProgressive the day follows the time gone by: 49 hours after day 2 comes day 4, and
  // day 3 is lost. With it, even 100 hours lead just to the next day. Past the limit the day is
  // -1, or 1 again if the row repeats. Exactly 24 hours are not yet enough, 24.1 are.
  for (const auto& [about, row, visits] :
       {Case{"days that were missed are lost", {.limit = 4}, {{0, 1}, {24, 0}, {0.1, 2}, {49, 4}, {30, -1}, {30, -1}}},
        Case{"none is lost", {.isProgressive = true, .limit = 3}, {{0, 1}, {100, 2}, {100, 3}, {100, -1}}},
        Case{"the row begins again", {.isRepeatDailyReward = true, .limit = 2}, {{0, 1}, {25, 2}, {25, 1}, {25, 2}}},
        Case{"the same, step by step",
             {.isRepeatDailyReward = true, .isProgressive = true, .limit = 2},
             {{0, 1}, {25, 2}, {25, 1}, {25, 2}}},
        Case{"a day ends at midnight, here 15:00 UTC",
             {.timeType = Day1},
             {{18.9, 1}, {0.2, 2}, {23.8, 0}, {0.2, 3}}}}) {
    // Each case begins with preferences opened anew and the same moment, so that its first visit
    // is day 1.
    Preferences::Open();
    GoTo(Date(2024, 3, 5, 20, 0));
    for (const auto& [hours, day] : visits) {
      Pass(hours);
      // A row that is used up still reports a reward day; only GetRewardDay tells it apart, with
      // -1.
      EXPECT_EQ(row.IsRewardDay(), day != 0) << about;
      if (day == 0) continue;
      EXPECT_EQ(row.GetRewardDay(), day) << about;
      row.MarkTodayReward();
      EXPECT_TRUE(day < 0 || row.HasRecivedReward(day)) << about;
    }
  }
}

TEST_F(DatesTest, SomethingNewReachesOneDeviceAfterTheOther) {
  engine::Device::Current().facts.deviceId = "abc";  // the sum of its letters is 294: the fourth of five days
  // This must come before an install date is stored. The answer then stays true for this name,
  // although the player is no longer new below.
  EXPECT_TRUE(IncrementalUpdate::IsActive("garden", 5)) << "a new player has it at once";
  Preferences::SetText("installed", "2024-03-01 10:00:00");
  EXPECT_TRUE(IncrementalUpdate::IsActive("garden", 5));
  EXPECT_FALSE(IncrementalUpdate::IsActive("pond", 5));
  // Asked first on 5 March, pond opens 294 % 5 = 4 days later, on 9 March at 00:00 UTC. The first
  // four steps end at 23:00 UTC on the 5th, 6th, 7th and 8th, and the last hour crosses into the
  // 9th.
  for (const auto& [hours, isActive] : {std::pair{3, false}, {24, false}, {24, false}, {24, false}, {1, true}}) {
    Pass(hours);
    EXPECT_EQ(IncrementalUpdate::IsActive("pond", 5), isActive) << Date::UtcNow().Text();
  }
  // A stored text that is no date leaves the feature off.
  Preferences::SetText("hill", "some day");
  EXPECT_FALSE(IncrementalUpdate::IsActive("hill", 5));
}

TEST_F(DatesTest, WordsTellHowFarADateIs) {
  constexpr double minute = 60, hour = 3600, day = 86400;
  // The two wordings round differently: 100 seconds are "A Minute" in one and "2 Min" in the
  // other, and 362 days are a year or 12 months. Only a difference of exactly zero is "Right
  // Now!"; -0.4 seconds already counts as past.
  const std::tuple<double, const char*, const char*> cases[] = {{0, "Right Now!", "Seconds"},
                                                                {-0.4, "0 Seconds Ago", "Seconds"},
                                                                {-1, "One Second Ago", "Seconds"},
                                                                {1, "in one second", "Seconds from Now"},
                                                                {45, "in 45 seconds", "1 Min from Now"},
                                                                {-100, "A Minute Ago", "2 Min"},
                                                                {-5 * minute, "5 Minutes Ago", "5 Min"},
                                                                {50 * minute, "In An Hour", "1 Hr from Now"},
                                                                {-2.5 * hour, "2 Hours Ago", "2 Hrs"},
                                                                {30 * hour, "Tomorrow", "1 Day from Now"},
                                                                {-30 * hour, "Yesterday", "1 Day"},
                                                                {3 * day, "In 3 Days", "3 Days from Now"},
                                                                {-45 * day, "One Month Ago", "a Month"},
                                                                {100 * day, "In 3 Months", "3 Months from Now"},
                                                                {-362 * day, "One Year Ago", "12 Months"},
                                                                {-400 * day, "One Year Ago", "a Year"},
                                                                {-800 * day, "2 Years Ago", "2 Years"}};
  for (const auto& [seconds, friendly, relative] : cases) {
    const TimeSpan span = TimeSpan::OfSeconds(seconds);
    // One helper measures from UTC and the other from local time, so each gets a date on its own
    // clock. Swapped, they would be nine hours off.
    EXPECT_EQ(DateTimeHelper::GetFriendlyRelativeTime(Date::UtcNow() + span), friendly);
    EXPECT_EQ(DateTimeHelper::ToRelativeDate(Date::Now() + span), relative);
  }
  const Date wednesday(2024, 3, 6, 5);
  EXPECT_EQ(DateTimeHelper::StartOfWeek(wednesday, 0), Date(2024, 3, 3));
  EXPECT_EQ(DateTimeHelper::StartOfWeek(wednesday, 3), Date(2024, 3, 6));
  // Weekdays count from Sunday as 0. For a week that begins on Thursday, Wednesday is its last
  // day, so the start lies six days back, in February. The time of day is dropped.
  EXPECT_EQ(DateTimeHelper::StartOfWeek(wednesday, 4), Date(2024, 2, 29));
}

}  // namespace
