#pragma once

#include <vector>

#include "engine/core/Tween.h"

namespace engine {

// A line through points that is walked at even speed.
class Way {
 public:
  Way(std::vector<Vec3> points, PathKind kind) : points_(std::move(points)), kind_(kind) {}

  // The first point is where the walker stands.
  void Begin(Vec3 here);
  float Length() const { return lengths_.back(); }
  Vec3 At(float share) const;

 private:
  std::vector<Vec3> points_;
  std::vector<float> lengths_;  // from the start to each point
  PathKind kind_;
};

// Swings to 1 and back round 0, weaker each time; elasticity is the share of the swings to the other side.
struct Punch {
  int vibrato;
  float elasticity;
  float At(float t) const;
};

}  // namespace engine
