#pragma once

#include <string>
#include <string_view>

namespace analytics {

// Counters of what players do, kept for as long as the game is installed. Each tells of every threshold that it passes,
// once. Their keys stand in Constants::AEO_Events.
//
//   ActionEventManager::AddValue("AEO_LEVEL", 1);
class ActionEventManager {
 public:
  static void AddValue(std::string_view key, int value);
  // Counters only ever rise.
  static void SetValue(std::string_view key, int value);
  // Money that was gained, spent or paid, in dollars: "AEO_GETC", "AEO_USEC", "AEO_PURCHASE".
  static void AddPrice(std::string_view key, float price);

  // The item of the wallet whose gains and uses count as money.
  static const std::string& CoinInventoryId();
  static void SetCoinInventoryId(const std::string& inventoryId);
};

}  // namespace analytics
using analytics::ActionEventManager;
