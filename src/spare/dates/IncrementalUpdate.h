#pragma once

#include <string>

// Gives players something new over some days: who is new has it at once, every other device at a day of its own.
class IncrementalUpdate {
 public:
  // The first question about an id decides when it comes.
  static bool IsActive(const std::string& id, int days);
};
