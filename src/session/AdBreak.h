#pragma once

#include "foundation/Host.h"

// While a player buys something, signs in or deletes an account, no advertisement comes by itself.
class AdBreak {
 public:
  // For so long from now on; a later one counts in place of it.
  static void Begin(double seconds) { End() = Now() + seconds; }
  static bool IsOn() { return Now() < End(); }

 private:
  static double Now() { return World::Current().clock.Real(); }
  static double& End() { return World::Current().Own<Moment>().end; }
  struct Moment {
    double end = 0;
  };
};
