#pragma once

#include <string>

// What the player's goods are worth, and the event that tells of the flow of goods in those terms.
class WalletRecord {
 public:
  // 0 for what has no price in coins.
  static float GetCent(const std::string& itemName, int itemCount);
  static void Log(const std::string& inflow, const std::string& itemName, const std::string& gainOrUse, int itemCount);
};
