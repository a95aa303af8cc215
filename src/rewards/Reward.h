#pragma once

#include <string>
#include <vector>

namespace ExchangeReward {

// What the people behind the game grant to a player.
struct Reward {
  struct Item {
    std::string itemId;
    int count = 0;
  };
  std::string uid;
  bool withoutPopup = false;
  std::string title, message, reason;
  std::vector<Item> items;
};

}  // namespace ExchangeReward
