#pragma once

#include "analytics/AnalyticsSender.h"

namespace analytics {

// Carries a fixed choice of events, and what is known of the player, to the cloud service.
class AnalyticsFirebaseSender : public IAnalyticsSender, public IUserPropertyListener {
 public:
  ANALYTICS_TYPE AnalyticsType() const override { return ANALYTICS_TYPE::FIREBASE; }
  void SendLog(const std::string& eventName, EventParameters parameters, ANALYTICS_TYPE) override;
  void OnSetUserProperty(const std::string& key, const std::string& value) override;
};

}  // namespace analytics
