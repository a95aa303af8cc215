#pragma once

#include <string>

#include "rewards/EarnAndSpend.h"

// What coins buy.
struct CoinSale {
  std::string itemId;
  int count = 0;
  int price = 0;
  Occasion where;

  // Goods and price at once. Whoever has too few coins buys nothing and is led to the store.
  bool Buy() const;
};
