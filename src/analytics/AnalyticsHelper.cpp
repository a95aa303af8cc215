#include "analytics/AnalyticsHelper.h"

#include <algorithm>

#include "analytics/AnalyticsManager.h"
#include "analytics/Constants.h"

namespace analytics {

bool AnalyticsHelper::LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                               const EventParameters& parameters) try {
  return AnalyticsManager::Current().LogEvent(eventName, analyticsType, parameters);
}
FAILS_WITH(false)

// ---- items ----

static void LogCurrency(const char* eventName, const std::string& item, int count) {
  AnalyticsHelper::LogEvent(eventName, ANALYTICS_TYPE::FIREBASE,
                            {{"virtual_currency_name", item}, {"value", static_cast<double>(count)}});
}

bool AnalyticsHelper::LogItemUse(const std::string& item, int count, int total, const std::string& where,
                                 float unitPrice) {
  LogCurrency(Constants::FirRecommendEvents::SPEND_VIRTUAL_CURRENCY, item, count);
  return LogEvent(Constants::IAP_Events::USE, item, count, total, where, unitPrice);
}

bool AnalyticsHelper::LogItemEarn(const std::string& item, int count, int total, const std::string& where,
                                  float unitPrice) {
  LogCurrency(Constants::FirRecommendEvents::EARN_VIRTUAL_CURRENCY, item, count);
  return LogEvent(Constants::IAP_Events::EARN, item, count, total, where, unitPrice);
}

bool AnalyticsHelper::LogItemBuy(const std::string& item, int count, int total, const std::string& where,
                                 float unitPrice) {
  return LogEvent(Constants::IAP_Events::BUY, item, count, total, where, unitPrice);
}

// ---- senders ----

bool AnalyticsHelper::AddSender(std::unique_ptr<IAnalyticsSender> sender) {
  auto& senders = AnalyticsManager::Current().senders;
  const auto isSame = [&](const auto& other) { return other->AnalyticsType() == sender->AnalyticsType(); };
  if (std::ranges::any_of(senders, isSame)) return false;
  senders.push_back(std::move(sender));
  return true;
}

bool AnalyticsHelper::RemoveSender(ANALYTICS_TYPE type) {
  return std::erase_if(AnalyticsManager::Current().senders,
                       [type](const auto& sender) { return sender->AnalyticsType() == type; }) > 0;
}

int AnalyticsHelper::SenderCount() { return static_cast<int>(AnalyticsManager::Current().senders.size()); }

// ---- the player ----

bool AnalyticsHelper::SetUserProperty(const std::string& key, const std::string& value) try {
  return AnalyticsManager::Current().SetUserProperty(key, value);
}
FAILS_WITH(false)

std::string AnalyticsHelper::GetUserProperty(const std::string& key) {
  const TextPairs& properties = UserProperties();
  const auto known = std::ranges::find(properties, key, &TextPairs::value_type::first);
  return known == properties.end() ? std::string() : known->second;
}

const TextPairs& AnalyticsHelper::UserProperties() { return AnalyticsManager::Current().userProperties; }

}  // namespace analytics
