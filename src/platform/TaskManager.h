#pragma once

#include <functional>

#include "platform/TaskRunner.h"

namespace platform {

// Runs work later, or on the main thread.
class TaskManager {
 public:
  // After that many frames; 0 is at once.
  static void DoNextFrame(std::function<void()> action, int count = 1);
  // In game time.
  static void DoSecondsAfter(std::function<void()> action, float seconds);
  static Routine StartRoutine(std::function<Routine(TaskRunner& runner)> start);

  // At once when called there; from another thread at the beginning of the next frame, in the order of the calls.
  static void ExecuteOnMainThread(std::function<void()> action);
};

}  // namespace platform
using platform::TaskManager;
