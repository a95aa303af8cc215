/*
 * Turns the pointer's calls into two flags, from which Refresh works out the state and calls Show
 * when it changed or must be shown at once.
 */
#include "engine/controls/Control.h"

namespace engine {

ControlState Control::State() const {
  if (!interactable) return ControlState::Disabled;
  return pressed_ && isUnder_ ? ControlState::Pressed : ControlState::Normal;
}

void Control::SetInteractable(bool value) {
  interactable = value;
  Refresh();
}

void Control::Refresh(bool atOnce) {
  const ControlState now = State();
  if (now == shown_ && !atOnce) return;
  shown_ = now;
  Show(now, atOnce);
}

void Control::Enabled() { Refresh(true); }

void Control::Disabled() {
  // Pointer tells inactive components nothing, so the release or exit of a finger still on it
  // would never clear these.
  pressed_ = isUnder_ = false;
  if (IsAlive()) Refresh(true);
}

void Control::OnPointerDown(const PointerEvent&) {
  pressed_ = true;
  Refresh();
}

void Control::OnPointerUp(const PointerEvent&) {
  pressed_ = false;
  Refresh();
}

void Control::OnPointerEnter(const PointerEvent&) {
  isUnder_ = true;
  Refresh();
}

void Control::OnPointerExit(const PointerEvent&) {
  isUnder_ = false;
  Refresh();
}

void Control::OnPointerClick(const PointerEvent&) {
  if (IsActive() && interactable) TakeClick();
}

}  // namespace engine
