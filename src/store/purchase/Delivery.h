#pragma once

#include "engine/services/StoreService.h"
#include "store/purchase/PurchaseOutput.h"
#include "wallet/Goods.h"

struct ShopItem;

// Whether this version knows what the product brings. What it does not, it neither sells nor takes.
bool CanBeGranted(const ShopItem& product);

// What became of a purchase that the store told of.
struct Delivery {
  PurchaseOutput output;
  // Only of one that has been granted now: then it counts, and the player should see it.
  const ShopItem* product = nullptr;
};

// Gives the player what was paid for, exactly once, however often the store tells of it and whenever the program dies.
// Goods, the product's own effect, the counters and a mark for this transaction are one save; only when that lasts is
// the purchase confirmed. Until then the store tells of it again at every start.
Delivery Deliver(const engine::StorePurchase& purchase);
