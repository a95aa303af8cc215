#pragma once

#include <vector>

#include "foundation/Host.h"

// One side of an object beside the same side of a page: so much longer, or so many times as long.
struct DependentAnchor {
  enum class Axis : int { X, Y };
  enum class Method : int { PLUS, MULTIPLEX };

  Axis axis = Axis::X;
  Method method = Method::PLUS;
  float value = 0;
};

// An object whose size follows that of a page: without other wishes it is as large.
struct DependentAnchorInfo {
  Ref<SceneObject> target;
  std::vector<DependentAnchor> anchors{{DependentAnchor::Axis::X}, {DependentAnchor::Axis::Y}};

  void Apply(Vec2 size) const;
};
