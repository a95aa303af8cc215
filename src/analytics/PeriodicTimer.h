#pragma once

#include <functional>
#include <string>

#include "engine/data/Date.h"

namespace analytics {

// Calls back once in each period, however often the game is closed meanwhile. Periods begin at midnight, the first one
// at that before the installation; after several that were missed there is one call. What fails is called again soon.
class PeriodicTimer {
 public:
  // Periods with the same days, hours and minutes are one.
  static void Add(engine::TimeSpan period, std::function<void()> callback);
};

}  // namespace analytics
