#pragma once

#include "foundation/MicroRoutine.h"

// The base of the game's components: hooks at both ends of its life, ticks, and micro-routines that end with it. Only
// the ticks that a class overrides are ever called.
class TSNBehaviour : public Component {
 public:
  virtual void UpdateTick() {}
  virtual void FixedStepTick() {}
  virtual void LateFrameTick() {}

  void Created() override { CreateImpl(); }
  void Destroyed() override;
  void Tick() final { UpdateTick(); }
  void FixedTick() final { FixedStepTick(); }
  void LateTick() final { LateFrameTick(); }

  template <class T>
  static constexpr std::uint8_t TicksOf() {
    using Own = void (TSNBehaviour::*)();
    return (std::same_as<decltype(&T::UpdateTick), Own> ? 0 : Regular) |
           (std::same_as<decltype(&T::LateFrameTick), Own> ? 0 : Late) |
           (std::same_as<decltype(&T::FixedStepTick), Own> ? 0 : Fixed);
  }

 protected:
  virtual void CreateImpl() {}
  virtual void DestroyImpl() {}

  MicroRoutine StartMicroRoutine(MicroSteps routine);
  void StopMicroRoutine(MicroRoutine routine);
};
