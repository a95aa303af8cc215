#include "engine/core/Math.h"

#include <numbers>

namespace engine {

Placement Placement::Of(Vec3 position, Vec3 degrees, Vec3 scale) {
  Placement placement{{scale.x, 0}, {0, scale.y}, scale.z, position};
  if (degrees == Vec3{}) return placement;
  constexpr float radians = std::numbers::pi_v<float> / 180;
  const float width = scale.x * std::cos(degrees.y * radians), height = scale.y * std::cos(degrees.x * radians);
  const float c = std::cos(degrees.z * radians), s = std::sin(degrees.z * radians);
  placement.right = {c * width, s * width};
  placement.up = {-s * height, c * height};
  return placement;
}

Vec3 Placement::Undo(Vec3 p) const {
  const Vec3 d = p - origin;
  const float area = right.x * up.y - right.y * up.x;
  const float z = depth == 0 ? 0 : d.z / depth;
  if (area == 0) return {0, 0, z};
  return {(d.x * up.y - d.y * up.x) / area, (d.y * right.x - d.x * right.y) / area, z};
}

}  // namespace engine
