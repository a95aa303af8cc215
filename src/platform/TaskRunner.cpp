/*
 * Carries two kinds of routine on one object that is made at first use: coroutines started through
 * Run, and managed routines that FixedTick moves on. A managed routine is kept as a stack, on
 * which a yielded routine lies above the one that waits for it.
 */
#include "platform/TaskRunner.h"

#include <algorithm>

#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"

namespace platform {

TaskRunner& TaskRunner::Instance() {
  if (!instance_) {
    SceneObject& object = World::Current().Make("TaskRunner");
    World::Current().Keep(object);
    instance_ = &object.Add<TaskRunner>();
  }
  return *instance_;
}

Routine TaskRunner::Run(std::function<Routine(TaskRunner&)> start) try {
  if (IsEnabled()) {
    Object().SetActive(true);
    return start(*this);
  }
  TSNLogger::LogWarning("TaskRunner is switched off. Run failed");
  return {};
}
FAILS_WITH({})

void TaskRunner::RunManaged(ManagedRoutine routine, std::function<void()> onComplete) {
  managed_.push_back({{std::make_shared<ManagedRoutine>(std::move(routine))}, std::move(onComplete)});
}

void TaskRunner::RunSync(ManagedRoutine routine) try {
  while (routine.Next()) {
  }
}
FAILS_WITH()

// A routine may start others, which joins them to the end of the list.
void TaskRunner::FixedTick() {
  if (paused_) return;
  // The list is emptied first, so a RunManaged called from within a step does not grow the vector
  // being walked. What it adds takes its first step in the next tick.
  std::vector<Managed> now = std::exchange(managed_, {});
  std::erase_if(now, [](Managed& managed) { return !Step(managed); });
  std::ranges::move(managed_, std::back_inserter(now));
  managed_ = std::move(now);
}

// False at the end. A routine that fails has ended.
bool TaskRunner::Step(Managed& managed) try {
  const auto routine = managed.nested.empty() ? nullptr : managed.nested.back();
  if (routine && routine->Next()) {
    if (routine->Value().inner) managed.nested.push_back(routine->Value().inner);
    return true;
  }
  if (routine) managed.nested.pop_back();
  // The end of an inner routine uses up this step; the outer one goes on in the next.
  if (!managed.nested.empty()) return true;
  // An exception from a routine skips this, so onComplete is not called after a failure.
  if (managed.onComplete) managed.onComplete();
  return false;
}
FAILS_WITH(false)

}  // namespace platform
