/*
 * Raises a stored counter for the server's local day and keeps the result.
 */
#include "session/Director.h"

#include "time/ServerTime.h"
#include "utilities/DayCount.h"

void Director::SetTodaySessionCount() {
  TodaySessionCount = DayCount("SessionCountInfo", ServerTime::LocalNow()).Raise();
}
