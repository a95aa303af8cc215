#pragma once

#include <functional>

#include "store/purchase/PurchaseOutput.h"

struct ShopItem;

// Buys and restores for screens that want nothing but the end of it. Goods are in the wallet when they hear.
class StoreService {
 public:
  // Only what costs money.
  static void ProcessBuyItem(const ShopItem& item, std::function<void(const PurchaseOutput&)> buyCallback = {});
  // Asks the player first.
  static void ProcessRestoreAllPurchases(std::function<void(const RestoreOutput&)> callback);
};
