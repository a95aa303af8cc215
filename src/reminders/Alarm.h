#pragma once

#include <string>

#include "engine/data/Date.h"

// Notices that the device shows while the game is closed. They are kept in a list, so that a later run can take them
// back.
class Alarm {
 public:
  // Takes the place of one with the same key. In the device's time; a moment that has passed plans nothing.
  static void Register(const std::string& key, const std::string& title, const std::string& message, engine::Date time,
                       bool isSoundEnabled = false);
  static void Unregister(const std::string& key);
  static void AllUnregister();
};
