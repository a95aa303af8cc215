#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "foundation/Host.h"

namespace platform {

// What a managed routine yields: nothing, or another routine that runs to its end first.
struct ManagedStep;
using ManagedRoutine = engine::Steps<ManagedStep>;
struct ManagedStep {
  ManagedStep() = default;
  ManagedStep(ManagedRoutine inner) : inner(std::make_shared<ManagedRoutine>(std::move(inner))) {}
  std::shared_ptr<ManagedRoutine> inner;
};

// Carries routines that belong to nobody else, on an object of its own that stays through scene changes.
class TaskRunner : public Component {
 public:
  static TaskRunner& Instance();

  // `start` starts a coroutine whose first parameter is the runner. Nothing runs while the runner is switched off.
  Routine Run(std::function<Routine(TaskRunner& runner)> start);
  // Ends all that Run started, also what waits for its time in TaskManager.
  void Stop() { StopRoutines(); }
  void Destroy() { World::Current().Destroy(Object()); }

  // Managed routines take one step in each fixed step, whatever they wait for, and can be held.
  void RunManaged(ManagedRoutine routine, std::function<void()> onComplete = {});
  void PauseManaged() { paused_ = true; }
  void ResumeManaged() { paused_ = false; }
  // All steps within the call.
  static void RunSync(ManagedRoutine routine);

  void FixedTick() override;

 private:
  struct Managed {
    std::vector<std::shared_ptr<ManagedRoutine>> nested;  // the innermost last
    std::function<void()> onComplete;
  };
  static bool Step(Managed& managed);

  static inline Ref<TaskRunner> instance_;
  std::vector<Managed> managed_;
  bool paused_ = false;
};

}  // namespace platform
using platform::TaskRunner;
