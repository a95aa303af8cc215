#pragma once

#include "engine/data/Date.h"
#include "foundation/Host.h"
#include "wallet/ShopItem.h"

// The game's door to the store that takes real money. Screens buy through IapPurchaseHelper.
class Mercan {
 public:
  // Something paid for earlier has come by itself and is in the wallet: the player should see it. The goods are those
  // that were really given.
  static Event<const ShopItem&, const Goods&>& OnLateDelivery();

  // ---- who pays ----

  // The player has paid at least once, or owns something that lasts.
  static bool IsRich();
  static void SetIsRich(bool isRich);
  static bool IsRichOver24Hours();
  // UTC; nothing before the first payment.
  static std::optional<engine::Date> FirstRichDateTime();
};
