#pragma once

#include "analytics/AnalyticsSender.h"

namespace analytics {

// Keeps the events that come when the program is about to end on a system that may cut it off in the middle of sending.
class BackupHandler {
 public:
  static bool CanOccurCrash();
  static void BackupLogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                             const EventParameters& parameters);
  // Logs again what the run before has kept.
  static void SendBackup();
};

}  // namespace analytics
