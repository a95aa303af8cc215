/*
 * Keeps the running micro-routines in one list and steps those whose waiting time is over. During
 * a pass, finished entries are only marked, so that indices stay valid; they are removed when the
 * pass ends.
 */
#include "foundation/TSNUpdater.h"

#include <algorithm>
#include <functional>
#include <iterator>

#include "foundation/Guard.h"

MicroRoutine TSNUpdater::StartMicroRoutine(MicroSteps routine, Ref<Component> owner) {
  // Noted before the first step, since that step may destroy the owner. Such a routine is not
  // kept, nor is one that ends in its first step.
  const bool isOwned = bool(owner);
  if (!routine.Next() || (isOwned && !owner)) return {};
  routines_.push_back({{++lastId_}, std::move(routine), owner});
  return {lastId_};
}

void TSNUpdater::StopMicroRoutine(MicroRoutine routine) {
  const auto found = std::ranges::find(routines_, routine, &Running::handle);
  if (found == routines_.end()) return;
  found->isOver = true;
  DropThoseOver();
}

void TSNUpdater::StopMicroRoutinesOf(Component& owner) {
  for (Running& running : routines_)
    if (running.owner == Ref<Component>(&owner)) running.isOver = true;
  DropThoseOver();
}

Routine TSNUpdater::CoStepAll() {
  while (true) {
    co_await NextFrame();
    StepAll(World::Current().clock.Delta());
  }
}

void TSNUpdater::StepAll(float seconds) {
  isStepping_ = true;
  for (std::size_t i = 0; i < routines_.size(); ++i) Step(i, seconds);
  isStepping_ = false;
  DropThoseOver();
}

void TSNUpdater::Step(std::size_t index, float seconds) {
  {
    Running& running = routines_[index];
    if (running.isOver || (running.owner.Id() != 0 && !running.owner)) return;
    if (running.restTime > 0) running.restTime -= seconds;
    if (running.restTime > 0) return;
  }
  // The step may start others, which moves the list.
  MicroSteps steps = std::move(routines_[index].steps);
  bool goesOn = false;
  try {
    goesOn = steps.Next();
  } catch (...) {
    LogCaught(std::source_location::current());
  }
  // Found again by index, as a reference from before the step may dangle. A routine stopped during
  // its own step stays over, because isOver is not reset here.
  Running& running = routines_[index];
  if (goesOn)
    running.restTime += steps.Value();
  else
    running.isOver = true;
  running.steps = std::move(steps);
}

// Taken out first and let go then, for what ends with a routine may start or stop others.
void TSNUpdater::DropThoseOver() {
  if (isStepping_) return;
  const auto over = std::ranges::stable_partition(routines_, std::logical_not(), &Running::isOver);
  const std::vector<Running> gone(std::move_iterator(over.begin()), std::move_iterator(over.end()));
  routines_.erase(over.begin(), over.end());
}
