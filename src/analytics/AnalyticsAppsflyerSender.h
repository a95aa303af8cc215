#pragma once

#include <utility>
#include <vector>

#include "analytics/AnalyticsSender.h"
#include "analytics/MoneyEvents.h"
#include "foundation/Host.h"

namespace analytics {

// Carries events, purchases and the revenue of advertisements to the attribution service. Events from before its start
// leave with the first one after that.
class AnalyticsAppsflyerSender : public IAnalyticsSender, public IPurchaseEventSender, public IAdEventSender {
 public:
  ANALYTICS_TYPE AnalyticsType() const override { return ANALYTICS_TYPE::APPSFLYER; }
  void SendLog(const std::string& eventName, EventParameters parameters, ANALYTICS_TYPE) override;
  void SendPurchaseEventRequest(const EventParameters& purchase) override;
  void SendAdEventRequest(const EventParameters& ad) override;

 private:
  static Task<> SendAdRevenue(AdEventSchema ad);

  std::vector<std::pair<std::string, TextPairs>> waiting_;
};

}  // namespace analytics
