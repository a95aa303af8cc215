#pragma once

#include <string>

#include "foundation/Host.h"
#include "store/purchase/PurchaseOutput.h"

// How screens buy for real money. When the answer comes, a paid product's goods are in the wallet and will last, and
// its own effect has happened: callers grant nothing.
class IapPurchaseHelper {
 public:
  // `callerName` is the selling screen. `referrerType` is "Popup" when the game offered by itself, else "Banner".
  static Task<PurchaseOutput> Purchase(std::string callerName, std::string shopItemId, std::string referrerType);
};
