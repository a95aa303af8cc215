#pragma once

#include <boost/describe.hpp>
#include <string>

// Something that can be owned: coins, lives, boosters, or a purchase that lasts. In the wallet its count says how much
// of it there is, in the catalogue with how much a player begins.
struct InventoryItem {
  // The largest number and all below zero stand for an endless supply, which is neither spent nor gained.
  static constexpr int unlimited = 2147483647;
  static bool IsInfinite(int count) { return count < 0 || count == unlimited; }

  std::string id, name;
  int count = 0;
  bool consumable = false;  // spent by use
  bool hidden = true;       // from lists of items
  float unitPrice = 0;      // what one is worth, in dollars

  bool IsInfinite() const { return IsInfinite(count); }
};
BOOST_DESCRIBE_STRUCT(InventoryItem, (), (id, name, count, consumable, hidden, unitPrice))
