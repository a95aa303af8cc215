/*
 * Hands out waiting boosters in order, each only when its own check agrees.
 */
#include "puzzle/control/BoosterChain.h"

#include "foundation/Guard.h"

BoosterChain::BoosterChain(std::function<Routine()> routine, std::function<bool()> runnableChecker)
    : routine_(std::move(routine)), runnableChecker_(std::move(runnableChecker)) {}

bool BoosterChain::IsRunnable() const try { return runnableChecker_(); }
FAILS_WITH(false)

bool BoosterChainContainer::TryRunNextChain(std::function<Routine()>& nextRoutine) {
  nextRoutine = nullptr;
  if (boosters_.empty() || !boosters_.front().IsRunnable()) return false;
  // Copied before the pop, since `GetRoutine` returns a reference into the element that
  // `pop_front` destroys.
  nextRoutine = boosters_.front().GetRoutine();
  boosters_.pop_front();
  return true;
}
