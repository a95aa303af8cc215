#pragma once

#include <memory>
#include <string>
#include <vector>

#include "analytics/AnalyticsSender.h"

namespace analytics {

// Routes events to the senders. AnalyticsHelper is its door.
class AnalyticsManager {
 public:
  static AnalyticsManager& Current();

  bool LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType, EventParameters parameters);
  bool SetUserProperty(const std::string& key, const std::string& value);

  // In the order in which they joined; one of each kind.
  std::vector<std::unique_ptr<IAnalyticsSender>> senders;
  TextPairs userProperties;

 private:
  void Send(const std::string& eventName, ANALYTICS_TYPE analyticsType, const EventParameters& parameters);
};

}  // namespace analytics
