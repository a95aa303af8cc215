/*
 * Counts the videos of one day in the preferences and compares them with a limit that the caller
 * passes in. GetStatus is where a new day resets the count; the increment does not look at the
 * day, so the status must be asked first.
 */
#include "ads/VideoLimitManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "foundation/PlayerPrefs.h"
#include "platform/Platform.h"
#include "time/ServerTime.h"

namespace promotion {

static const IntPlayerPrefs count("AdLimitManager_TodayVideoExposureCount");
static const StringPlayerPrefs day("AdLimitManager_LastVideoWatchedDate");

// One that was lowered since counts as reached, not as passed.
static int CountToday(int limit) { return std::min(count.Get(), limit); }

AdShowStatusResult VideoLimitManager::GetStatus(int limit) {
  const engine::Date now = ServerTime::Now();
  const std::string today = now.Text("yyyy-MM-dd");
  if (day.Get() != today) {
    count.Set(0);
    day.Set(today);
  }
  const int watched = CountToday(limit);
  // The wait runs to the next midnight of the server's time: at 21:30 it is two and a half hours.
  return {watched, limit, watched < limit ? AdShowStatus::SHOWABLE : AdShowStatus::DAILY_LIMIT_REACHED,
          now.Midnight().AddDays(1) - now};
}

// Caps before it adds: with 8 stored and a limit lowered to 5 it stores 6, which reads as 5 of 5.
void VideoLimitManager::IncrementVideoExposureCount(int limit) { count.Set(CountToday(limit) + 1); }

void VideoLimitManager::ShowDefaultAdLimitReachedDialog(const AdShowStatusResult& status) {
  const engine::TimeSpan left = status.timeToNextAdReset;
  Platform::SystemAlert(
      "Reward Ad Limit Reached Today",
      fmt::format("Unable to watch more reward ads today due to daily limit restrictions. \n"
                  "You have watched {} out of {} ads today.\n"
                  "Please wait for {} hours and {} minutes until tomorrow.",
                  status.todayAdExposureCount, status.maxAdExposureCount, left.Hours(), left.Minutes()),
      "OK", "", {});
}

}  // namespace promotion
