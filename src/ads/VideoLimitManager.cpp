#include "ads/VideoLimitManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "foundation/PlayerPrefs.h"
#include "net/ServerTime.h"
#include "platform/Platform.h"

namespace promotion {

static const IntPlayerPrefs count("AdLimitManager_TodayVideoExposureCount");
static const StringPlayerPrefs day("AdLimitManager_LastVideoWatchedDate");

// One that was lowered since counts as reached, not as passed.
static int CountToday(int limit) { return std::min(count.Get(), limit); }

bool VideoLimitManager::IsAdExposureLimitReached(int limit) {
  const std::string today = ServerTime::Now().Text("yyyy-MM-dd");
  if (day.Get() != today) {
    count.Set(0);
    day.Set(today);
  }
  return CountToday(limit) >= limit;
}

void VideoLimitManager::IncrementVideoExposureCount(int limit) { count.Set(CountToday(limit) + 1); }

void VideoLimitManager::ShowDefaultAdLimitReachedDialog(int limit) {
  const engine::Date now = ServerTime::Now();
  const engine::TimeSpan left = now.Midnight().AddDays(1) - now;
  Platform::SystemAlert("Reward Ad Limit Reached Today",
                        fmt::format("Unable to watch more reward ads today due to daily limit restrictions. \n"
                                    "You have watched {} out of {} ads today.\n"
                                    "Please wait for {} hours and {} minutes until tomorrow.",
                                    CountToday(limit), limit, left.Hours(), left.Minutes()),
                        "OK", "", {});
}

}  // namespace promotion
