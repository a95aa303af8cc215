#pragma once

#include <string>

#include "analytics/AnalyticsSender.h"
#include "analytics/SwiftrecDispatcher.h"

namespace analytics {

// Carries events to the studio's own event log.
class AnalyticsFletchelSender : public IAnalyticsSender, public IAnalyticsRequestableSender {
 public:
  // Without an address nothing is kept or sent.
  explicit AnalyticsFletchelSender(const std::string& logUrl);
  ~AnalyticsFletchelSender() override;

  ANALYTICS_TYPE AnalyticsType() const override { return ANALYTICS_TYPE::FLETCHEL; }
  void SendLog(const std::string& eventName, EventParameters parameters, ANALYTICS_TYPE) override;

  void SetInterval(int milliseconds) override { dispatcher_->interval = milliseconds; }
  void SetRequestCountAtOnce(int count) override { dispatcher_->requestCountAtOnce = count; }

 private:
  Ref<SwiftrecDispatcher> dispatcher_;
};

}  // namespace analytics
