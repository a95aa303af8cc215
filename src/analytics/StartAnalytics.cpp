/*
 * Prepares everything that events pass through: crash reports first, then the event bindings, the
 * attribution module and three senders, then remote settings, device token and play time. It is
 * one straight sequence, and its order matters where a later step relies on an earlier one.
 */
#include "analytics/StartAnalytics.h"

#include "analytics/AnalyticsAppsflyerSender.h"
#include "analytics/AnalyticsFirebaseSender.h"
#include "analytics/AnalyticsFletchelSender.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/AppsFlyerManager.h"
#include "analytics/BackupHandler.h"
#include "analytics/CrashlyticsInitializer.h"
#include "analytics/DeviceToken.h"
#include "analytics/FirebaseActionEventConfigHelper.h"
#include "analytics/PlayTimeCounter.h"
#include "net/ServiceAddress.h"

using namespace analytics;

void StartAnalytics() {
  CrashlyticsInitializer::InitCrashlytics();
  AnalyticsHelper::BindEvents();
  Module::AddModuleContext(std::make_unique<AppsFlyerManager>());
  AnalyticsHelper::AddSender(std::make_unique<AnalyticsAppsflyerSender>());
  AnalyticsHelper::AddSender(std::make_unique<AnalyticsFletchelSender>(ServiceAddress("EventLogUrl")));
  AnalyticsHelper::AddSender(std::make_unique<AnalyticsFirebaseSender>());
  FirebaseActionEventConfigHelper::Init();
  StartDeviceToken();
  // The counter is a component, so it needs an object of its own to live on.
  SceneObject& object = World::Current().Make("PlayTime");
  World::Current().Keep(object);
  object.Add<PlayTimeCounter>();
  // Comes after the three senders have been added, so they are in place when the backup goes out.
  BackupHandler::SendBackup();
}
