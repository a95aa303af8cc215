/*
 * Two stored clocks, one for all play and one for the first day's counter, are turned into event
 * values once a second. A pause of the application writes both clocks to the preferences.
 */
#include "analytics/PlayTimeCounter.h"

#include <algorithm>
#include <cmath>

#include "analytics/ActionEventManager.h"
#include "analytics/Constants.h"

namespace analytics {

void PlayTimeCounter::Started() {
  ApplicationEventHelper::AddListener(*this);
  CoCount();
}

void PlayTimeCounter::OnApplicationPause(bool paused) {
  if (paused) all_.Keep(), FirstDay().Keep();
}

struct FirstDayClock {
  PlayClock clock{"24SessionTime"};
};
PlayClock& PlayTimeCounter::FirstDay() { return World::Current().Own<FirstDayClock>().clock; }

Routine PlayTimeCounter::CoCount() {
  while (true) {
    // Whole steps of ten minutes: 1500 seconds make 2 steps and so 20.
    ActionEventManager::SetValue(Constants::AEO_Events::PLAY_TIME, static_cast<int>(all_.TotalSeconds() / 600) * 10);
    ActionEventManager::SetValue(Constants::AEO_Events::FIRSTDAY_PLAY_TIME,
                                 std::min(GetPlayConversionValue(FirstDay().TotalSeconds()), 63));
    co_await Seconds(1);
  }
}

int PlayTimeCounter::GetPlayConversionValue(float totalSeconds) {
  const int minutes = static_cast<int>(totalSeconds / 60);
  if (minutes <= 10) return minutes;
  // For 60 minutes the logarithm to base 1.1 is about 42.96, which gives 28; for 11 minutes it is
  // 25.16, which gives 11 and so continues the straight part. Zero minutes never get here, as the
  // return above takes them.
  const auto steps = static_cast<float>(std::log(minutes) / std::log(static_cast<double>(1.1f)));
  return static_cast<int>(std::floor(steps - 14));
}

}  // namespace analytics
