/*
 * Sets the clock to one evening and checks, for pairs of saved flags and last date, whether a
 * reward is due, which day it is and whether the row of days is broken.
 */
#include "calendar/DailyCalendar.h"

#include "tests/rewards/PlayerTest.h"

namespace {

using DailyCalendarTest = PlayerTest;

TEST_F(DailyCalendarTest, TheCalendarKnowsTheNextDay) {
  struct Case {
    const char* what;
    std::string flags, last;
    bool isDue;
    int day;
    bool isBroken;
  };
  HearTime({2026, 8, 20, 23});
  // The day follows the last flag set, not the first gap: 1|0|1 gives 4. From 2026/08/19 00:00 to
  // 23:00 on the 20th are 47 hours, which still hold; 48 break the row. Seven taken flags give 8
  // on the same day and 1 on the next.
  for (const Case& now : {
           Case{"new", "0|0|0|0|0|0|0", "", true, 1, false},
           Case{"taken today", "1|1|1|0|0|0|0", "2026/08/20 00:00:01", false, 4, false},
           Case{"the next day", "1|1|1|0|0|0|0", "2026/08/19 23:59:59", true, 4, false},
           Case{"with a gap", "1|0|1|0|0|0|0", "2026/08/19 12:00:00", true, 4, false},
           Case{"47 hours later", "1|0|0|0|0|0|0", "2026/08/19 00:00:00", true, 2, false},
           Case{"48 hours later", "1|0|0|0|0|0|0", "2026/08/18 23:00:00", true, 2, true},
           Case{"all taken, the last today", "1|1|1|1|1|1|1", "2026/08/20 12:00:00", false, 8, false},
           Case{"all taken", "1|1|1|1|1|1|1", "2026/08/19 12:00:00", true, 1, false},
           Case{"from tomorrow", "1|0|0|0|0|0|0", "2026/08/21 12:00:00", false, 2, false},
       }) {
    User().dailyCalendarReward = now.flags;
    User().dailyCalendarDateTime = now.last;
    EXPECT_EQ(DailyCalendar::IsExpireReward(), now.isBroken) << now.what;
    EXPECT_EQ(DailyCalendar::IsRewardDay(), now.isDue) << now.what;
    EXPECT_EQ(DailyCalendar::GetRewardDay(), now.day) << now.what;
  }
}

}  // namespace
