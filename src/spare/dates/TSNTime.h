#pragma once

#include "foundation/Host.h"
#include "foundation/Logging.h"

class TSNTime {
 public:
  // Seconds since the start whatever the game's speed: on the main thread those of the present frame, without the time
  // that the program was paused.
  static float UnscaledTime() {
    const engine::Clock& clock = World::Current().clock;
    return static_cast<float>(IsMainThread() ? static_cast<double>(clock.Unscaled()) * 1e-6 : clock.Real());
  }
};
