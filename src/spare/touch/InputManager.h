#pragma once

#include "foundation/SingletonBehaviour.h"

// Tells what the first finger does, wherever it is on the screen, and the key that leads back. A game that stands still
// hears nothing.
class InputManager : public SingletonBehaviour<InputManager> {
 public:
  // Places are pixels from the window's lower left corner.
  Event<Vec2> onMouseDown, onMouseUp;
  Event<Vec2> onMousePress;  // in each frame
  Event<Vec2> onMouseDrag;
  Event<> onEscape;
  float timeEscapeInterval = 0.6f;  // seconds in which another press of the key does not count

  void Tick() override;

 private:
  bool buttonDown_ = false;
  Vec2 mousePosition_;
  double timeEscape_ = 0;
};
