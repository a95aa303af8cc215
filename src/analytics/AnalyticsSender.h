#pragma once

#include <string>
#include <vector>

#include "analytics/EventParameters.h"

namespace analytics {

// Who is told of an event; several are joined by "|".
enum class ANALYTICS_TYPE : int {
  NONE = 0,
  FLETCHEL = 1,   // the studio's own event log
  FIREBASE = 2,   // the cloud service
  APPSFLYER = 4,  // the attribution service
  ALL = 7
};
constexpr ANALYTICS_TYPE operator|(ANALYTICS_TYPE a, ANALYTICS_TYPE b) {
  return static_cast<ANALYTICS_TYPE>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Share(ANALYTICS_TYPE a, ANALYTICS_TYPE b) { return (static_cast<int>(a) & static_cast<int>(b)) != 0; }
inline constexpr ANALYTICS_TYPE DEFAULT_ANALYTICS_TYPE = ANALYTICS_TYPE::FLETCHEL | ANALYTICS_TYPE::FIREBASE;

// Carries events to one service.
class IAnalyticsSender {
 public:
  virtual ~IAnalyticsSender() = default;
  // Exactly one, always the same.
  virtual ANALYTICS_TYPE AnalyticsType() const = 0;
  virtual EventParameters MakeParamsFromValues(const std::vector<std::string>& values) const {
    return EventParameters::CreateDictFromValues(values);
  }
  // `analyticsType` are all that the event goes to.
  virtual void SendLog(const std::string& eventName, EventParameters eventParameters, ANALYTICS_TYPE analyticsType) = 0;
};

// What a sender may be beside that.

// Sends in batches.
class IAnalyticsRequestableSender {
 public:
  virtual ~IAnalyticsRequestableSender() = default;
  virtual void SetInterval(int milliseconds) = 0;
  virtual void SetRequestCountAtOnce(int count) = 0;
};

class IPurchaseEventSender {
 public:
  virtual ~IPurchaseEventSender() = default;
  virtual void SendPurchaseEventRequest(const EventParameters& purchase) = 0;
};

class IAdEventSender {
 public:
  virtual ~IAdEventSender() = default;
  virtual void SendAdEventRequest(const EventParameters& ad) = 0;
};

class IUserPropertyListener {
 public:
  virtual ~IUserPropertyListener() = default;
  virtual void OnSetUserProperty(const std::string& key, const std::string& value) = 0;
};

}  // namespace analytics
using analytics::ANALYTICS_TYPE;
