#pragma once

#include <string>

#include "engine/data/Date.h"

// Offers that end soon, and how the player came to see them.
class TimeAttackManager {
 public:
  static void WriteImpressionLog(const std::string& bundleName, const std::string& eventName,
                                 engine::TimeSpan remainTime, const std::string& referrer);
};
