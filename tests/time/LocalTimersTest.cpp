/*
 * Checks how much of a time span each format shows, and that a timer can be prolonged and removed.
 */
#include "time/LocalTimers.h"

#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "foundation/Host.h"

TEST(LocalTimersTest, SpansAreToldNoFinerThanNeeded) {
  engine::Preferences::Open();
  World world;
  using Timers = Utility::TimerManager;
  // The format is chosen by the span itself: 29 h 7 min becomes "1d 5h", without the minutes.
  const auto tell = [](auto pattern, int hours, int minutes) {
    const auto span = engine::TimeSpan::OfMinutes(60 * hours + minutes);
    return span.Text(pattern(span));
  };
  EXPECT_EQ(tell(Timers::GetDefaultTimeFormat, 29, 7), "1d 5h");
  EXPECT_EQ(tell(Timers::GetDefaultTimeFormat, 0, 7), "7m");
  EXPECT_EQ(tell(Timers::GetHeartTimeFormat, 0, 7), "07:00");
  EXPECT_EQ(tell(Timers::GetRewardTimeFormat, 48, 0), "2 Day");
  EXPECT_EQ(tell(Timers::GetRewardTimeFormat, 15, 7), "15h 07m");

  Timers::AddTimeToTimer("offer", 10, false);
  // The same name adds to the running timer: 10 + 30 = 40 minutes.
  Timers::AddTimeToTimer("offer", 30, false);
  EXPECT_EQ(Timers::GetTimer("offer")->Span().Text("h'h 'm'm'"), "0h 40m");
  Timers::RemoveTimer("offer");
  EXPECT_FALSE(Timers::GetTimer("offer"));
}
