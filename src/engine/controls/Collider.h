#pragma once

#include "engine/core/Scene.h"

namespace engine {

// A flat box by which touches find a thing of the world, in the object's own units.
class Collider : public Component {
 public:
  Vec2 center, size{1, 1};

  Box Area() const { return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y}; }
};

}  // namespace engine
