#pragma once

#include "engine/core/World.h"

namespace engine {

// The time in which the player does nothing. What only adorns a screen comes to rest in it, and the phone with that.
class Lull {
 public:
  static Lull& Current() { return World::Current().Own<Lull>(); }

  // The player has done something.
  void End() { began_ = Now(); }
  float Seconds() const { return static_cast<float>(Now() - began_) * 1e-6f; }

 private:
  static Microseconds Now() { return World::Current().clock.Unscaled(); }

  Microseconds began_ = 0;
};

}  // namespace engine
