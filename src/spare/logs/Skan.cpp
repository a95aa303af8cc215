/*
 * Reports the play time of the first day as rising values, each in its own event. Begin makes a
 * kept object with the component, whose routine looks once a second until 63 is sent or a day has
 * passed since the install.
 */
#include "spare/logs/Skan.h"

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "analytics/PlayTimeCounter.h"
#include "platform/Profile.h"

namespace analytics {

static void SendConversionValue(int value) {
  AnalyticsHelper::LogEvent("AEO_SKAN_" + std::to_string(value), ANALYTICS_TYPE::ALL, 1);
}

void Skan::Begin() {
  SceneObject& object = World::Current().Make("Skan");
  World::Current().Keep(object);
  object.Add<Skan>();
}

Routine Skan::CoReport() {
  static constexpr int highest = 63;
  static const IntPlayerPrefs next("ConversionValue");
  if (!engine::Preferences::Has("ConversionValue")) SendConversionValue(0);
  while (next.Get(1) <= highest && engine::Date::Now() - Profile::InstallTime() <= engine::TimeSpan::OfDays(1)) {
    const int reached = PlayTimeCounter::GetPlayConversionValue(PlayTimeCounter::FirstDay().TotalSeconds());
    // Catches up on skipped values: with 3 next and 5 reached, it sends 3, 4 and 5.
    for (int value = next.Get(1); value <= std::min(reached, highest); ++value) {
      next.Set(value + 1);
      SendConversionValue(value);
    }
    co_await Seconds(1);
  }
}

}  // namespace analytics
