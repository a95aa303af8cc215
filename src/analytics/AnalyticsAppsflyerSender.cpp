/*
 * Brings events, purchases and ad revenue into the shape the attribution service takes. Ordinary
 * events pass through a waiting list that empties once AppsFlyerManager is initialized and another
 * SendLog comes; purchases and ad revenue bypass that list. Both are first read back from
 * EventParameters into typed schemas, and a record that doesn't fit is reported through Assertion
 * and dropped. Ad revenue runs as a coroutine, as it may have to wait for GetECPMCap.
 */
#include "analytics/AnalyticsAppsflyerSender.h"

#include <algorithm>

#include "analytics/AdRevenueCap.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/AppsFlyerManager.h"
#include "engine/data/Text.h"
#include "engine/services/Services.h"
#include "foundation/Assertion.h"
#include "foundation/TSNLogger.h"

namespace analytics {

static engine::Attribution& Service() { return *engine::Services::Current().attribution; }

void AnalyticsAppsflyerSender::SendLog(const std::string& eventName, EventParameters parameters, ANALYTICS_TYPE) {
  // Properties are added now, so an event that waits carries what was known of the player when it
  // was logged, not when it leaves.
  parameters.AddUserProperties(AnalyticsHelper::UserProperties());
  waiting_.emplace_back(eventName, parameters.ToStringDictionary());
  if (!AppsFlyerManager::IsInitialized()) return;
  // The new event is already last in the list, so older ones leave before it, in the order of
  // logging.
  for (const auto& [name, values] : std::exchange(waiting_, {})) Service().LogEvent(name, values);
}

void AnalyticsAppsflyerSender::SendPurchaseEventRequest(const EventParameters& parameters) {
  const auto purchase = parameters.DeserializeFromDict<PurchaseEventSchema>();
  if (!purchase) return Assertion::Check(false, "PurchaseEventSchema not found");
  const PurchaseProduct& product = purchase->product;
  Service().LogEvent("af_purchase", {{"orderID", product.transactionID},
                                     {"item", product.definition.id},
                                     {"af_content_id", product.definition.id},
                                     {"af_currency", product.metadata.isoCurrencyCode},
                                     {"af_revenue", product.metadata.localizedPrice},
                                     {"af_quantity", "1"},
                                     {"af_validated", "true"}});
  TSNLogger::Log("AnalyticsAppsflyerSender: purchase of " + product.definition.id);
}

void AnalyticsAppsflyerSender::SendAdEventRequest(const EventParameters& parameters) {
  const auto ad = parameters.DeserializeFromDict<AdEventSchema>();
  if (!ad) return Assertion::Check(false, "AdEventSchema not found");
  // The record is copied into the coroutine, which may go on after this method and its parameters
  // are gone.
  SendAdRevenue(*ad).Forget();
}

Task<> AnalyticsAppsflyerSender::SendAdRevenue(AdEventSchema ad) {
  static constexpr int guessed = 2;
  // The cap is for a thousand views: 5.0 allows 0.005 for one, so a revenue of 0.02 is cut to
  // 0.005 and one of 0.001 stays. Without a cap the revenue goes out as it came.
  if (ad.precisionType == guessed)
    if (const auto cap = co_await GetECPMCap(ad.adType)) ad.eventRevenue = std::min(ad.eventRevenue, *cap / 1000);

  TextPairs values{{"ad_unit_precision", ad.ad_unit_precision},
                   {"ad_imp_id", ad.ad_imp_id},
                   {"ad_unit_name", engine::LowerCase(ad.adType)},
                   {"ad_unit_id", ad.ad_unit_id},
                   {"creative_id", ad.creative_id},
                   {"placement", ad.placement},
                   {"network_placement", ad.network_placement},
                   {"ad_status", ad.ad_status},
                   {"ad_unit_network_name", ad.ad_unit_network_name},
                   {"mediation", ad.mediation},
                   {"ad_unit_format", ad.ad_unit_format},
                   {"imp_level_revenue", ad.imp_level_revenue},
                   {"af_revenue", ad.af_revenue},
                   {"af_currency", ad.af_currency}};
  std::erase_if(values, [](const auto& value) { return value.second.empty(); });
  Service().LogAdRevenue({.network = ad.monetizationNetwork,
                          .mediation = ad.mediationNetwork,
                          .currency = ad.revenueCurrency,
                          .amount = ad.eventRevenue},
                         values);
}

}  // namespace analytics
