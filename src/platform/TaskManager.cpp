/*
 * Runs callbacks later as coroutines on the shared TaskRunner, or brings them to the main thread.
 * While the runner is switched off, a delayed action is dropped with a warning. Callbacks end in
 * Invoke, which passes over an empty one and keeps an exception from the caller.
 */
#include "platform/TaskManager.h"

#include "foundation/Guard.h"
#include "foundation/Logging.h"

namespace platform {

static void Invoke(const std::function<void()>& action) try {
  if (action) action();
}
FAILS_WITH()

static Routine CoAfterFrames(TaskRunner&, std::function<void()> action, int count) {
  // The action is a parameter by value, so the coroutine owns it while it waits.
  for (int i = 0; i < count; ++i) co_await NextFrame();
  Invoke(action);
}

static Routine CoAfterSeconds(TaskRunner&, std::function<void()> action, float seconds) {
  co_await Seconds(seconds);
  Invoke(action);
}

void TaskManager::DoNextFrame(std::function<void()> action, int count) {
  StartRoutine([&](TaskRunner& runner) { return CoAfterFrames(runner, std::move(action), count); });
}

void TaskManager::DoSecondsAfter(std::function<void()> action, float seconds) {
  StartRoutine([&](TaskRunner& runner) { return CoAfterSeconds(runner, std::move(action), seconds); });
}

Routine TaskManager::StartRoutine(std::function<Routine(TaskRunner&)> start) {
  return TaskRunner::Instance().Run(std::move(start));
}

void TaskManager::ExecuteOnMainThread(std::function<void()> action) {
  if (IsMainThread())
    Invoke(action);
  else
    World::Current().Post([action = std::move(action)] { Invoke(action); });
}

}  // namespace platform
