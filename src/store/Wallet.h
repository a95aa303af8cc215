#pragma once

#include <string>

// What the player owns, by item.
class Wallet {
 public:
  static int GetItemCount(const std::string& itemId);
  static void Gain(const std::string& itemId, int count, const std::string& where = {});
  // False when there is none.
  static bool Use(const std::string& itemId, int count, const std::string& where = {});
  // False without a wallet.
  static bool Save(bool ignorePrefsSave);
};
