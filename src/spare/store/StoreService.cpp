/*
 * Starts a purchase or a restore as a task that nobody waits for, and hands the outcome to the
 * screen's callback through Platform::SafeCallback. Both entry points return at once, so a screen
 * learns how it went from the callback alone.
 */
#include "spare/store/StoreService.h"

#include "engine/data/Preferences.h"
#include "foundation/Assertion.h"
#include "platform/Platform.h"
#include "spare/records/Locale.h"
#include "store/purchase/Mercan.h"
#include "wallet/ShopItem.h"

// Takes its arguments by value: the task is still running after the caller's own strings and
// functions are gone.
static Task<> BuyAndTell(std::string productId, std::function<void(const PurchaseOutput&)> tell) {
  const PurchaseOutput output = co_await Mercan::Purchase(productId);
  Platform::SafeCallback(tell, output);
}

void StoreService::ProcessBuyItem(const ShopItem& item, std::function<void(const PurchaseOutput&)> buyCallback) {
  Assertion::Check(item.IsSellable(), "item is not sellable :" + item.id);
  Assertion::Check(item.IsCashPrice(), "Action Price item buy : " + item.id);
  // An item without a cash price starts no purchase, and its callback is not called.
  if (item.IsCashPrice()) BuyAndTell(item.productId, std::move(buyCallback)).Forget();
}

static Task<> RestoreAndTell(bool isWanted, std::function<void(const RestoreOutput&)> tell) {
  // Whoever declines the alert leaves this answer standing, so the screen hears UserCancelled
  // without the store being asked.
  RestoreOutput output{.reason = Reason::UserCancelled};
  if (isWanted) output = co_await Mercan::Restore();
  // Set after a restore that succeeded; a cancelled or failed one leaves the mark as it was.
  if (output.ok) engine::Preferences::SetInt("ZandorPlatform.Mercan.Restored", 1);
  Platform::SafeCallback(tell, output);
}

void StoreService::ProcessRestoreAllPurchases(std::function<void(const RestoreOutput&)> callback) {
  Platform::SystemAlert("restore", Locale::GetString("restore_message"), "ok", "cancel",
                        [callback](bool isWanted) { RestoreAndTell(isWanted, callback).Forget(); });
}
