#include "store/purchase/Delivery.h"

#include "engine/data/KeptPreferences.h"
#include "engine/data/Preferences.h"
#include "engine/services/Services.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "store/purchase/ProductEffects.h"
#include "time/ServerTime.h"
#include "wallet/MercanScriptable.h"
#include "wallet/Wallet.h"

using engine::Preferences;
using engine::ProductType;
using engine::StorePurchase;

namespace {

// Marks are kept for good: nobody knows how late a store tells of something again.
std::string MarkOf(const StorePurchase& purchase) { return "GrantedPurchase." + purchase.transactionId; }

// What lasts is not given twice, but endless goods go over counted ones.
bool IsHeld(const ShopItem& product) {
  if (product.productType == ProductType::Consumable || product.rewards.empty()) return false;
  const auto& [id, count] = product.rewards.front();
  const InventoryItem* held = Wallet::Get(id);
  return held && held->count != 0 && (held->IsInfinite() || !InventoryItem::IsInfinite(count));
}

// The effect comes first: one that fails leaves everything as it was.
Goods Grant(const ShopItem& product) {
  const Goods more = ProductEffects::Current().Run(product.id);
  Goods goods;
  if (!IsHeld(product)) {
    Wallet::Gain(product, "iap");
    goods = product.rewards;
  }
  for (const auto& [id, count] : more) {
    Wallet::Gain(id, count, "iap");
    goods.emplace_back(id, count);
  }
  return goods;
}

void CountPurchase() {
  static constexpr const char* countKey = "CumulateIapPurchaseCount";
  Preferences::SetInt(countKey, Preferences::GetInt(countKey) + 1);
  Preferences::SetText("IsIapPurchase", "true");
  Preferences::SetInt("iLastIapPurchaseTime", static_cast<int>(ServerTime::Now().UnixSeconds()));
}

// An old purchase, which the player may not have on this device, or no longer: the wallet can be lost, and the mark
// stay.
void BringBack(const ShopItem& product, const StorePurchase& purchase) {
  const bool isOver = purchase.end && *purchase.end <= engine::Date::UtcNow();
  if (isOver)
    Wallet::Use(product.id, Wallet::GetItemCount(product.id), "restore_expired");
  else if (product.productType != ProductType::Consumable && !IsHeld(product))
    Wallet::Gain(product, "restore");
}

}  // namespace

bool CanBeGranted(const ShopItem& product) {
  return !product.rewards.empty() || ProductEffects::Current().Has(product.id);
}

Delivery Deliver(const StorePurchase& purchase) try {
  Delivery delivery;
  PurchaseOutput& output = delivery.output;
  output.transactionId = purchase.orderId.empty() ? purchase.transactionId : purchase.orderId;
  if (!purchase.isPaid) {
    output.reason = Reason::ExistingPurchasePending;
    return delivery;
  }
  output.isPlayGrantedReward = purchase.orderId.empty();
  const ShopItem* product = MercanScriptable::Instance().GetShopItemByID(purchase.productId);
  const bool isKnown = Preferences::Has(MarkOf(purchase));
  if (!isKnown && !(product && CanBeGranted(*product))) {
    TSNLogger::LogError("The store delivers what the game does not sell: " + purchase.productId);
    output.reason = Reason::ProductUnavailable;
    return delivery;
  }

  Preferences::Scope payment;
  Goods goods;
  if (purchase.isConfirmed && product) {
    BringBack(*product, purchase);
    output.ok = true;
  } else if (isKnown) {
    output.reason = Reason::DuplicateTransaction;
  } else {
    goods = Grant(*product);
    if (!output.isPlayGrantedReward) CountPurchase();
    Preferences::SetText(MarkOf(purchase), product->id);
    output.ok = true;
  }
  if (!payment.End()) {
    TSNLogger::LogError("A purchase of " + purchase.productId + " could not be saved and stays open");
  } else if (!purchase.isConfirmed) {
    engine::KeptPreferences::Renew();  // the store will not tell of it again, whatever happens to the disk
    engine::Services::Current().store->Confirm(purchase.transactionId);
  }
  if (output.ok && !purchase.isConfirmed) delivery.product = product, output.goods = std::move(goods);
  return delivery;
}
FAILS_WITH({.output = PurchaseOutput::Failure()})
