#include "analytics/AnalyticsManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/AnalyticsUtils.h"
#include "foundation/Assertion.h"
#include "foundation/Host.h"
#include "foundation/SingletonBehaviour.h"
#include "foundation/TSNLogger.h"

namespace analytics {

AnalyticsManager& AnalyticsManager::Current() { return World::Current().Own<AnalyticsManager>(); }

// A name that the services would refuse is mended, and the log tells.
static std::string ValidKey(const std::string& key, const char* complaint) {
  if (AnalyticsUtils::IsAlphanumericOrUnderscore(key)) return key;
  TSNLogger::LogWarning(complaint + key);
  return AnalyticsUtils::Convert2AlphanumericOrUnderscore(key);
}

bool AnalyticsManager::LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                                EventParameters parameters) {
  parameters.SafeDictToAlphaNumericOrUnderscore();
  Send(ValidKey(eventName, "eventName must contain only alphanumeric or underscore, eventName : "), analyticsType,
       parameters);
  return true;
}

void AnalyticsManager::Send(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                            const EventParameters& parameters) {
  for (const auto& held : senders) {
    IAnalyticsSender& sender = *held;
    try {
      if (Share(analyticsType, sender.AnalyticsType()))
        sender.SendLog(eventName, parameters.Build(sender), analyticsType);
    } catch (...) {
      Assertion::Check(false, fmt::format("AnalyticsManager.LogEvent:: sender.{} failed. {}",
                                          NameOfType(typeid(sender)), engine::CaughtText()));
    }
  }
}

bool AnalyticsManager::SetUserProperty(const std::string& givenKey, const std::string& value) {
  const std::string key = ValidKey(givenKey, "UserProperty Key must contain only alphanumeric or underscore, key : ");
  const auto known = std::ranges::find(userProperties, key, &TextPairs::value_type::first);
  if (known == userProperties.end())
    userProperties.emplace_back(key, value);
  else
    known->second = value;
  for (const auto& sender : senders)
    if (auto* listener = dynamic_cast<IUserPropertyListener*>(sender.get())) listener->OnSetUserProperty(key, value);
  return true;
}

}  // namespace analytics
