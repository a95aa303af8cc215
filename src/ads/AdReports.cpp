/*
 * Passes on what is known of an ad once it is shown or paid for. One path writes who served it,
 * under the same keys, to the crash reports, the help data and the preferences. The other turns a
 * payment into an amount and hands it to the analytics services, with the same network, precision
 * and impression id for each event.
 */
#include "ads/AdReports.h"

#include <fmt/format.h>

#include <utility>

#include "account/Help.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/MoneyEvents.h"
#include "engine/data/Preferences.h"
#include "engine/services/Services.h"
#include "platform/ApplicationUtil.h"
#include "platform/FirebaseInitializer.h"
#include "platform/Platform.h"

namespace promotion {

// A value that is no described enumerator gives "NONE".
std::string NameOf(AdType type) { return boost::describe::enum_to_string(type, "NONE"); }

void SetFirebaseCustomKey(const std::string& key, const std::string& value) {
  // Key and value are captured as copies, so the action does not depend on the caller's strings if
  // it runs later.
  FirebaseInitializer::InvokeWithInitSafety([=] { engine::Services::Current().cloud->SetCrashKey(key, value); });
}

static std::string Known(const std::string& text) { return text.empty() ? "unknown" : text; }

void SaveAsLastViewed(const std::string& adType, const engine::AdSource& source) {
  // Text that the network left empty is written as "unknown" instead of being skipped. Each view
  // thus overwrites the whole set, and nothing of an earlier ad stays among the facts of this one.
  const std::pair<const char*, std::string> facts[] = {{"adType", adType},
                                                       {"responseId", Known(source.responseId)},
                                                       {"networkAdapterName", Known(source.network)},
                                                       {"adSourceId", Known(source.sourceId)},
                                                       {"adSourceName", Known(source.sourceName)},
                                                       {"adAdapterClassName", Known(source.adapter)},
                                                       {"adSourceInstanceId", Known(source.instanceId)},
                                                       {"adSourceInstanceName", Known(source.instanceName)},
                                                       {"adLatency", std::to_string(source.latency)}};
  for (const auto& [name, value] : facts) {
    // For the first fact this gives "promotion.lastViewed.adType".
    const std::string key = std::string("promotion.lastViewed.") + name;
    SetFirebaseCustomKey(key, value);
    Help::SetCustomMetaData(key, value);
    engine::Preferences::SetText(key, value);
  }
}

float ReportPayment(AdType type, const engine::AdPayment& payment, const engine::AdSource& source) {
  // The network counts in millionths of the currency: 2500 micros become about 0.0025. Nothing is
  // converted between currencies, which is why the events carry the currency beside the amount.
  const float revenue = static_cast<float>(payment.micros) * 0.000001f;
  const std::string network = Known(source.network), impression = Known(source.responseId),
                    currency = Known(payment.currency), amount = fmt::format("{}", revenue),
                    precision = boost::describe::enum_to_string(payment.precision, "Unknown");
  // The amount goes in twice, as a number in eventRevenue and as text in imp_level_revenue, while
  // af_revenue is fixed at "0".
  const analytics::AdEventSchema view{.precisionType = static_cast<int>(payment.precision),
                                      .adType = NameOf(type),
                                      .monetizationNetwork = network,
                                      .mediationNetwork = 1,
                                      .eventRevenue = revenue,
                                      .revenueCurrency = currency,
                                      .ad_status = "ilrd",
                                      .ad_unit_network_name = network,
                                      .ad_unit_format = NameOf(type),
                                      .ad_unit_precision = precision,
                                      .ad_imp_id = impression,
                                      .mediation = "admob",
                                      .imp_level_revenue = amount,
                                      .af_revenue = "0",
                                      .af_currency = currency};
  AnalyticsHelper::SendAdEventRequest(view);
  if (ApplicationUtil::IsAmazonStore())
    AnalyticsHelper::LogEvent("impression", ANALYTICS_TYPE::APPSFLYER, analytics::EventParameters::FromRecord(view));
  // These values carry no names, so their order is part of the event.
  AnalyticsHelper::LogEvent("ILRD_ADMOB", ANALYTICS_TYPE::FLETCHEL, "ilrd", network, precision, "admob", NameOf(type),
                            impression, "0", amount, currency);
  // Both are given the amount of this one view, not a total.
  AnalyticsHelper::RaiseUserProperty(Platform::IAARevenue, "iaa_revenue", revenue);
  AnalyticsHelper::RaiseUserProperty(Platform::LTV, "ltv", revenue);
  return revenue;
}

}  // namespace promotion
