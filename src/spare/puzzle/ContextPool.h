#pragma once

#include <vector>

#include "player/ContextHolder.h"

// All of the player's records: those that belong to no level, then one for each level.
class ContextPool {
 public:
  static std::vector<ContextHolderBase*> List();
  static void LoadAllContext();
  static void SaveAllContext();
};
