#pragma once

#include <utility>
#include <vector>

#include "engine/controls/Control.h"
#include "engine/draw/Text.h"

// What a button's state does to all that stands on it: it pales while the button cannot be pressed, and the words of a
// pressed one sink into their shadows.
class ButtonGraphics {
 public:
  void Show(engine::Control& button, engine::ControlState state, bool atOnce);

 private:
  void Sink(engine::Control& button, bool isDeep, float seconds);

  bool isPale_ = false, isSunk_ = false;
  std::vector<std::pair<Ref<engine::Text>, float>> words_;  // with how far their shadows fall at rest
};
