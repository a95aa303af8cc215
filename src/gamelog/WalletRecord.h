#pragma once

#include <string>

#include "engine/data/Date.h"

// What the player's goods are worth, and the event that tells of the flow of goods in those terms.
class WalletRecord {
 public:
  // 0 for what has no price in coins.
  static float GetCent(const std::string& itemName, int itemCount);
  static void Log(const std::string& inflow, const std::string& itemName, const std::string& gainOrUse, int itemCount);
};

// Offers that end soon, and how the player came to see them.
class TimeAttackManager {
 public:
  static void WriteImpressionLog(const std::string& bundleName, const std::string& eventName,
                                 engine::TimeSpan remainTime, const std::string& referrer);
};
