#pragma once

#include <boost/describe.hpp>

#include "engine/data/Date.h"
#include "foundation/Host.h"
#include "store/purchase/PurchaseOutput.h"
#include "wallet/Goods.h"

struct ShopItem;

// The game's door to the store that takes real money. Screens buy through IapPurchaseHelper.
class Mercan {
 public:
  // ---- the start ----

  // Opens the store as soon as there is a network. From then on prices are those of the player's country, and whatever
  // an earlier run left open arrives. Whoever listens to the wallet does so before.
  static Task<> Start();
  static Task<InitializationOutput> Initialize();
  static bool IsInitialized();
  // Each time the store has started, or has failed to.
  static Event<>& OnFinishInitialize();

  // ---- buying ----

  // By the store's name of the product. One at a time. The goods of a purchase that went well are in the wallet.
  static Task<PurchaseOutput> Purchase(std::string productId);
  static bool IsPurchasing();
  // Bought, but not paid yet: it comes by itself.
  static bool IsPending(const std::string& shopItemId);
  static Event<const ShopItem&, Reason>& OnPurchaseFailed();
  // Something paid for earlier has come by itself and is in the wallet: the player should see it. The goods are those
  // that were really given.
  static Event<const ShopItem&, const Goods&>& OnLateDelivery();
  // Brings back what the player owns for good.
  static Task<RestoreOutput> Restore();

  // ---- what is sold ----

  static void UpdateServerPrices();
  static void DisableCashPurchase();
  // By the store's name of the product, as below.
  static void DisableShopItemByPriceID(const std::string& productId);
  // Its money went back, and so do its goods.
  static void Refund(const std::string& productId);

  // The game's own page in the store, or that of another program.
  static void OpenStore(const std::string& program = {});
  static void SearchStore(const std::string& words);

  // ---- who pays ----

  // The player has paid at least once, or owns something that lasts.
  static bool IsRich();
  static void SetIsRich(bool isRich);
  static bool IsRichOver24Hours();
  // UTC; nothing before the first payment.
  static std::optional<engine::Date> FirstRichDateTime();
  // Counts a payment among what the player has brought in.
  static void CountPayment(const ShopItem& product);
  // Whole days by the device's calendar; none for somebody who never paid.
  static int DaysSinceLastPurchase();
};
