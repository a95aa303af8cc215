#pragma once

#include <boost/describe.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "analytics/ActionEvent.h"

namespace analytics {

// A boundary that is set from afar: that of "AEO_LEVEL_CV30", for instance.
struct ActionEventConfig {
  std::string key;
  int cv30BoundaryValue = 0;
};
BOOST_DESCRIBE_STRUCT(ActionEventConfig, (), (key, cv30BoundaryValue))

// Counters of what players do, kept for as long as the game is installed. Each tells of every threshold that it passes,
// once. Their keys stand in Constants::AEO_Events, what they do in ActionEventCatalogue.cpp.
//
//   ActionEventManager::AddValue("AEO_LEVEL", 1);
class ActionEventManager {
 public:
  static void AddValue(std::string_view key, int value);
  // Counters only ever rise.
  static void SetValue(std::string_view key, int value);
  // Money that was gained, spent or paid, in dollars: "AEO_GETC", "AEO_USEC", "AEO_PURCHASE". They count cents.
  static void AddPrice(std::string_view key, float price);

  // The item of the wallet whose gains and uses count as money.
  static const std::string& CoinInventoryId();
  static void SetCoinInventoryId(const std::string& inventoryId);

  // Nothing, and an error in the log, for a key that no counter has.
  static ActionEvent* GetActionEvent(std::string_view key);
  static void OnReadyActionEventConfig(const std::vector<ActionEventConfig>& configs);
};

// All of the game's counters.
std::vector<ActionEventRule> ActionEventCatalogue();

}  // namespace analytics
using analytics::ActionEventManager;
