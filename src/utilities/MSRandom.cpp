/*
 * Seeds the row by the clock's seconds, so generators made within one second give equal numbers,
 * and moves results into a range.
 */
#include "utilities/MSRandom.h"

#include "foundation/Debugger.h"
#include "foundation/Host.h"

namespace Zandor {

MSRandom::MSRandom() : MSRandom(World::Current().clock.Utc() / engine::ticksPerSecond) {}

int MSRandom::Next(int min, int max) {
  Debugger::Assert(max >= min, "Zandor.MSRandom - Min can not be larget than the Max.");
  return min + Next(max - min);
}

}  // namespace Zandor
