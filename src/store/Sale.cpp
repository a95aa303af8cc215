/*
 * Takes one purchase from the tap to the goods. A product whose payment is still pending is turned
 * away before anything is noted on the offer; otherwise the attempt is noted, the store is asked,
 * and success or cancel is noted before the player is told. The goods are returned only after the
 * completion question, so the caller can animate them once that is over.
 */
#include "store/Sale.h"

#include "analytics/AnalyticsHelper.h"
#include "store/OfferQuestions.h"
#include "store/purchase/IapPurchaseHelper.h"
#include "store/purchase/Mercan.h"

// Wherever it is sold.
static void ReportBeginner() {
  constexpr const char *attribution = "af_beginnerbundle_purchased", *cloud = "fb_beginnerbundle_purchased";
  AnalyticsHelper::LogEvent(attribution, ANALYTICS_TYPE::APPSFLYER, {{attribution, "1"}});
  AnalyticsHelper::LogEvent(cloud, ANALYTICS_TYPE::FIREBASE, {{cloud, "1"}});
}

Task<Goods> Sell(Offer offer, std::string callerName, std::string shopItemId, std::string referrer,
                 std::function<void()> bought) {
  using Source = LogHelperDataSource;
  if (Mercan::IsPending(shopItemId)) {  // it will arrive; nobody wants to pay for it twice
    co_await Asked(StoreCompleteQuestion{.output = {.reason = Reason::ExistingPurchasePending}});
    co_return Goods();
  }
  offer.Try(Source::ChanceStatus::Iap, shopItemId);
  const PurchaseOutput output = co_await IapPurchaseHelper::Purchase(callerName, shopItemId, referrer);
  offer.SetResult(output.ok ? Source::ChanceResult::Success : Source::ChanceResult::Cancel);
  if (output.ok && shopItemId == "beginner") ReportBeginner();
  // An empty `bought` is allowed and skipped. It runs before the wait below, so a caller's list is
  // refreshed behind the result.
  if (output.ok && bought) bought();
  co_await Asked(StoreCompleteQuestion{.output = output});
  co_return output.goods;
}
