#pragma once

#include <vector>

#include "foundation/MicroRoutine.h"
#include "foundation/SingletonBehaviour.h"

// Steps all micro-routines once a frame, after the ticks and before the late ones.
class TSNUpdater : public SingletonBehaviour<TSNUpdater> {
 public:
  static bool IsUpdaterLive() { return HasInstance(); }

  // Takes the first step at once. What that step yields is not waited for: the second comes with the next pass. A
  // routine with an owner ends with it.
  MicroRoutine StartMicroRoutine(MicroSteps routine, Ref<Component> owner = {});
  void StopMicroRoutine(MicroRoutine routine);
  void StopMicroRoutinesOf(Component& owner);

  void Init() override { CoStepAll(); }

 private:
  struct Running {
    MicroRoutine handle;
    MicroSteps steps;
    Ref<Component> owner;
    float restTime = 0;
    bool isOver = false;
  };

  Routine CoStepAll();
  void StepAll(float seconds);
  void Step(std::size_t index, float seconds);
  void DropThoseOver();

  std::vector<Running> routines_;  // grows while a pass runs, shrinks only behind it
  bool isStepping_ = false;
  int lastId_ = 0;
};
