#include "store/Sale.h"

#include "analytics/AnalyticsHelper.h"
#include "gamelog/LogHelper.h"
#include "store/OfferQuestions.h"
#include "store/purchase/IapPurchaseHelper.h"
#include "ui/screens/Question.h"
#include "wallet/MercanScriptable.h"

void Sale::Begin(Source::ChanceZone zone, Source::ChanceType type, std::string location) {
  record_ = std::make_shared<Record>(Record{.zone = zone, .type = type, .location = std::move(location)});
  LogHelper::StartChanceTimer();
}

void Sale::End() const {
  LogHelper::CustomChanceInfoLog(record_->status, record_->type, record_->zone, record_->location,
                                 LogHelper::GetChanceTime(), record_->result, LogHelper::GetActionTime());
}

// Wherever it is sold.
static void ReportBeginner() {
  constexpr const char *attribution = "af_beginnerbundle_purchased", *cloud = "fb_beginnerbundle_purchased";
  AnalyticsHelper::LogEvent(attribution, ANALYTICS_TYPE::APPSFLYER, {{attribution, "1"}});
  AnalyticsHelper::LogEvent(cloud, ANALYTICS_TYPE::FIREBASE, {{cloud, "1"}});
}

static std::vector<RewardAnimationData> GoodsOf(const std::string& shopItemId) {
  const ShopItem* product = MercanScriptable::Instance().GetShopItemByID(shopItemId);
  return FlyingHome(product ? product->rewards : Goods{});
}

static Task<std::vector<RewardAnimationData>> Sell(std::shared_ptr<LogHelperDataSource::ChanceResult> result,
                                                   std::string callerName, std::string shopItemId, std::string referrer,
                                                   std::function<void()> bought, bool customLog) {
  const PurchaseOutput output = co_await IapPurchaseHelper::Purchase(callerName, shopItemId, referrer, customLog);
  *result = output.ok ? LogHelperDataSource::ChanceResult::Success : LogHelperDataSource::ChanceResult::Cancel;
  if (output.ok && shopItemId == "beginner") ReportBeginner();
  if (output.ok && bought) bought();
  co_await Asked(StoreCompleteQuestion{.output = output});
  co_return output.ok ? GoodsOf(shopItemId) : std::vector<RewardAnimationData>{};
}

Task<std::vector<RewardAnimationData>> Sale::Buy(std::string callerName, std::string shopItemId, std::string referrer,
                                                 std::function<void()> bought, bool customLog) const {
  record_->status = Source::ChanceStatus::Iap;
  record_->location = shopItemId;
  return Sell({record_, &record_->result}, std::move(callerName), std::move(shopItemId), std::move(referrer),
              std::move(bought), customLog);
}

LogHelperDataSource::ChanceType Sale::TypeOf(const std::string& referrer) {
  return referrer == "Popup" ? Source::ChanceType::Event_Exposure : Source::ChanceType::Icon_Touch;
}
