#pragma once

#include <string>

#include "engine/core/Event.h"

// What the player owns, by item: coins, lives, stars, boosters. A change lasts like any other of the preferences.
class Wallet {
 public:
  // The largest number stands for an endless supply: it is neither spent nor gained.
  static constexpr int unlimited = 2147483647;

  // The item and by how much it changed.
  static inline engine::Event<const std::string&, int> itemChangedCallback;

  static int GetItemCount(const std::string& itemId);
  static void Gain(const std::string& itemId, int count, const std::string& where = {});
  // Takes what is there when it is less than `count`; false when there is none.
  static bool Use(const std::string& itemId, int count, const std::string& where = {});

  // What the preferences hold; a new player's things where nothing can be read.
  static void Load();

 private:
  struct Items;
  static Items& Current();
  static void Keep();
};
