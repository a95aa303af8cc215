#pragma once

#include "engine/draw/Mesh.h"

// One colour over the whole screen, above everything that the game draws.
class ScreenCover : public engine::MeshView {
 public:
  // On a canvas of its own, which is the parent of its object.
  static Ref<ScreenCover> Make(const std::string& name);
  // Leaves a round hole open in the middle. With 1 it reaches into the corners.
  void Open(float share);
};
