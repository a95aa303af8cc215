/*
 * Adds up real time while the hold lasts and fires on passing the limit; letting go clears both
 * the sum and the mark of having fired.
 */
#include "debug/GestureDetector.h"

#include "engine/controls/Input.h"

void GestureDetector::Tick() {
  const engine::Input& input = engine::Input::Current();
  const bool isHeld = input.IsHeld(engine::Key::MouseRight) || std::ssize(input.Touches()) >= gestureTouchCount;
  if (!isHeld) {
    gestureElapsed_ = 0;
    gestureAccepted_ = false;
    return;
  }
  gestureElapsed_ += World::Current().clock.UnscaledDelta();
  if (gestureAccepted_ || gestureElapsed_ <= gestureSecond) return;
  gestureAccepted_ = true;
  onGestureAccepted();
}
