#pragma once

#include "engine/draw/Graphic.h"

// One colour over the whole screen, above everything that the game draws. A round hole may stay open in its middle.
class ScreenCover : public engine::Graphic {
 public:
  float hole = 0;  // its radius

  // On a canvas of its own, which is the parent of its object.
  static Ref<ScreenCover> Make(const std::string& name);
  // From the middle to a corner: a hole as wide leaves nothing covered.
  float Reach() const;

  void Paint(engine::Painter& painter, const Color& tint) override;
};
