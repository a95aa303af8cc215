/*
 * Passes Start and Buy on to the wrapped store and, on the way back, copies a purchase's end date
 * into ends_ before the caller hears of it. The lookups read that map alone, so a product is
 * unknown to them until a purchase with an end has come through.
 */
#include "spare/store/SubscriptionStore.h"

using engine::StorePurchase;
using engine::StoreResult;

std::optional<SubscriptionInfo> SubscriptionStore::GetSubscriptionInfoById(const std::string& productId) const {
  const auto end = ends_.find(productId);
  if (end == ends_.end()) return std::nullopt;
  return SubscriptionInfo{end->first, end->second};
}

std::vector<SubscriptionInfo> SubscriptionStore::GetSubscriptionInfoList() const {
  std::vector<SubscriptionInfo> all;
  for (const auto& [id, end] : ends_) all.push_back({id, end});
  return all;
}

void SubscriptionStore::Note(const StorePurchase& purchase) {
  // A purchase without an end leaves the map alone. A later one for the same product replaces the
  // date, whichever of the two is further off.
  if (purchase.end) ends_[purchase.productId] = *purchase.end;
}

void SubscriptionStore::Start(std::vector<engine::StoreProduct> products, Delivery onDelivery,
                              std::function<void(const StoreResult&)> onStarted) {
  // Noted first, so that onDelivery can already look the subscription up. The lambda holds `this`,
  // so the object has to outlive the store's deliveries.
  const Delivery note = [this, onDelivery](const StorePurchase& purchase) {
    Note(purchase);
    onDelivery(purchase);
  };
  store_->Start(std::move(products), note, std::move(onStarted));
}

void SubscriptionStore::Buy(const std::string& id, PurchaseEnd onEnd) {
  store_->Buy(id, [this, onEnd](const StoreResult& result, const StorePurchase& purchase) {
    if (result.ok) Note(purchase);
    onEnd(result, purchase);
  });
}
