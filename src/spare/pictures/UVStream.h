#pragma once

#include "engine/draw/Mesh.h"
#include "foundation/Host.h"

// Lets the texture of the MeshView on its object flow: water, or the beam of a windmill. Two lie over each other as two
// objects.
class UVStream : public Component {
 public:
  Vec2 speed{0.5f, 0};  // textures a second, to the left and down

  void Tick() override;
};
