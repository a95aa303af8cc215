#pragma once

#include <string>
#include <vector>

#include "engine/core/Event.h"

// Tells what happens in the game to those who count it.
class AnalyticsHelper {
 public:
  // The event's name and its values, in order.
  static inline engine::Event<const std::string&, const std::vector<std::string>&> senders;

  static bool LogEvent(const std::string& name, const std::vector<std::string>& values);
};
