/*
 * Wraps a purchase for a selling screen: finds the catalogue item, shows the loading indicator
 * while Mercan buys, explains an age restriction to the player, and logs what was sold and gained.
 * It pays out nothing itself; the goods it logs are those that the delivery has already put into
 * the output. A failure leaves before the logging of a success.
 */
#include "store/purchase/IapPurchaseHelper.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/EnumName.h"
#include "gamelog/LogHelper.h"
#include "platform/NativeInterface.h"
#include "player/PathProgress.h"
#include "store/purchase/Mercan.h"
#include "store/purchase/UserGradeInfo.h"
#include "ui/covers/LoadingIndicator.h"
#include "wallet/MercanScriptable.h"

using Source = LogHelperDataSource;

static void TellMinor(const ShopItem& product) {
  AnalyticsHelper::LogEvent("AgeSignals", "OnSupervised", "AgeRestricted", product.id);
  NativeInterface::ShowAlert(
      "Aviso: Lei nº 15.211/2025",
      "Em conformidade com a Lei nº 15.211/2025, as compras no jogo estão desativadas para "
      "menores de 18 anos no Brasil. Priorizamos sua proteção e o seu melhor interesse. Continue "
      "aproveitando o jogo gratuitamente!",
      "Entendi", {});
}

// The selling screen wins over the referrer: ShopMain with Popup is still Shop. An unknown
// referrer counts as Banner.
static Source::Where PlaceOf(const std::string& callerName, const std::string& referrerType) {
  if (callerName == "ShopMain") return Source::Where::Shop;
  if (callerName == "StorePopup") return Source::Where::Shop_Popup;
  return referrerType == "Popup" ? Source::Where::Popup : Source::Where::Banner;
}

static void LogWallet(const ShopItem& product, const Goods& goods, Source::Where place) {
  // One transaction id ties the sale to the entries of the goods earned by it.
  const std::string transaction = LogHelper::GetTransactionId();
  LogHelper::CustomMercanBuyLog(transaction, Source::Status::Buy, place, product.id, 1, product.price);
  for (const auto& [id, count] : goods)
    LogHelper::CustomMercanLog(transaction, Source::Status::Earn_iap, place, id, static_cast<float>(count));
}

Task<PurchaseOutput> IapPurchaseHelper::Purchase(std::string callerName, std::string shopItemId,
                                                 std::string referrerType) {
  const ShopItem* product = MercanScriptable::Instance().GetShopItemByID(shopItemId);
  // Leaves before the timer and the indicator start, so nothing has to be undone.
  if (!product) co_return PurchaseOutput{.reason = Reason::InvalidId};
  LogHelper::StartActionTimer();
  LoadingIndicator::ShowIndicator();
  const PurchaseOutput output = co_await Mercan::Purchase(product->productId);
  LoadingIndicator::HideIndicator();
  if (output.reason == Reason::AgeRestricted) TellMinor(*product);
  if (!output.ok) co_return output;
  AnalyticsHelper::LogEvent("Buy_Package", callerName, PathProgress::LastLevel() + 1);
  AnalyticsHelper::LogEvent("PU_tier", engine::NameOf(UserGradeInfo::GetUserGrade()));
  // Logs output.goods rather than the catalogue's list, so the entries match what the player got.
  LogWallet(*product, output.goods, PlaceOf(callerName, referrerType));
  co_return output;
}
