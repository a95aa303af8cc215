/*
 * Carries events over from one run to the next by way of the preferences. BackupLogEvent adds to a
 * stored list, SendBackup takes that list out and logs it. CanOccurCrash tells when storing is the
 * better choice, but BackupLogEvent does not ask it: that is up to the caller.
 */
#include "analytics/BackupHandler.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/device/LifeCycle.h"
#include "platform/ApplicationUtil.h"
#include "platform/PlayerPrefsUtil.h"

namespace analytics {

namespace {

struct LogEventBackup {
  std::string eventName;
  ANALYTICS_TYPE analyticsType = ANALYTICS_TYPE::NONE;
  EventParameters::Data eventParamData;
};
BOOST_DESCRIBE_STRUCT(LogEventBackup, (), (eventName, analyticsType, eventParamData))

using Backup = std::vector<LogEventBackup>;
constexpr const char* backupKey = "DOVOzozadov_BackupLogs_Objects";

}  // namespace

bool BackupHandler::CanOccurCrash() {
  return ApplicationUtil::IsRuntimeIOS() && engine::LifeCycle::Current().IsQuitting();
}

void BackupHandler::BackupLogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                                   const EventParameters& parameters) {
  // The whole list is read, extended and written back, so earlier events stay, in their order.
  Backup backup = PlayerPrefsUtil::GetObject<Backup>(backupKey);
  backup.push_back({eventName, analyticsType, parameters.data});
  PlayerPrefsUtil::SetObject(backupKey, backup);
}

void BackupHandler::SendBackup() {
  // Read first, then delete, then log: an event that is stored anew during the loop would be lost
  // if the deletion came last.
  const Backup backup = PlayerPrefsUtil::GetObject<Backup>(backupKey);
  // Older versions had two keys for it.
  for (const char* key : {backupKey, "DOVOzozadov_BackupLogs_Array", "DOVOzozadov_BackupLogs_Dict"})
    engine::Preferences::Delete(key);
  for (const LogEventBackup& event : backup)
    AnalyticsHelper::LogEvent(event.eventName, event.analyticsType, EventParameters(event.eventParamData));
}

}  // namespace analytics
