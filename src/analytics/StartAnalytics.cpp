#include "analytics/StartAnalytics.h"

#include "analytics/AnalyticsFletchelSender.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/PlayTimeCounter.h"
#include "net/ServiceAddress.h"

using namespace analytics;

void StartAnalytics() {
  AnalyticsHelper::BindEvents();
  AnalyticsHelper::AddSender(std::make_unique<AnalyticsFletchelSender>(ServiceAddress("EventLogUrl")));
  SceneObject& object = World::Current().Make("PlayTime");
  World::Current().Keep(object);
  object.Add<PlayTimeCounter>();
}
