#pragma once

#include "engine/core/Scene.h"

namespace engine {

// Looks straight along z at the scene. The first that is active is the main one. Pixels count from the window's lower
// left corner.
class Camera : public Component {
 public:
  float size = 5;  // half the height of what it sees, in world units
  Color background{0, 0, 0, 1};

  // Possibly none.
  static Ref<Camera> Main();

  float Aspect() const;
  Vec2 ViewSize() const { return {2 * size * Aspect(), 2 * size}; }
  Vec3 WorldToScreen(Vec3 place) const;
  Vec3 ScreenToWorld(Vec3 pixel) const;
  // From (0, 0) at the lower left to (1, 1).
  Vec3 WorldToViewport(Vec3 place) const;
  Vec3 ViewportToWorld(Vec3 share) const;

  void Enabled() override;
  void Disabled() override;
};

}  // namespace engine
