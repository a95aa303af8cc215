#pragma once

#include <boost/describe/class.hpp>

#include "engine/controls/Pointer.h"
#include "engine/core/Event.h"

namespace engine {

enum class ControlState : std::uint8_t { Normal, Pressed, Disabled };

// What a finger can act on: it knows how it is being touched, and that it may be switched off.
class Control : public Component,
                public IPointerDown,
                public IPointerUp,
                public IPointerEnter,
                public IPointerExit,
                public IPointerClick {
 public:
  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool value);
  ControlState State() const;

  // A click that reached this control while it could act. A class that asks others first, or refuses, overrides it.
  virtual void TakeClick() = 0;

  void Enabled() override;
  void Disabled() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;

  // For templates; code uses SetInteractable, which shows the change.
  bool interactable = true;

 protected:
  // How the control looks in a state. Called at every change; a plain one looks the same in all.
  virtual void Show(ControlState, bool /*atOnce*/) {}

 private:
  void Refresh(bool atOnce = false);

  bool pressed_ = false, isUnder_ = false;  // a finger came down on it; one is on it now
  ControlState shown_ = ControlState::Normal;
};

BOOST_DESCRIBE_STRUCT(Control, (), (interactable))

}  // namespace engine
