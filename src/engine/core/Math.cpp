/*
 * Reads colours from text, builds flat placements from position, angles and scale, and maps world
 * points back through them.
 */
#include "engine/core/Math.h"

#include <charconv>
#include <numbers>

namespace engine {

std::optional<Color> Color::Read(std::string_view text) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
  std::uint32_t parts = 0;
  const char* end = text.data() + text.size();
  // Stopping before the end means a character that is no hex digit.
  if (std::from_chars(text.data() + 1, end, parts, 16).ptr != end) return std::nullopt;
  return text.size() == 7 ? Hex(parts) : Hex(parts >> 8, static_cast<float>(parts & 255) / 255);
}

Placement Placement::Of(Vec3 position, Vec3 degrees, Vec3 scale) {
  Placement placement{{scale.x, 0}, {0, scale.y}, scale.z, position};
  if (degrees == Vec3{}) return placement;
  constexpr float radians = std::numbers::pi_v<float> / 180;
  // A turn of 60 degrees about y halves the width.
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
  // If either axis is flattened, both x and y are lost. Otherwise, right (2, 0) and up (0, 4) give
  // area 8, and an offset of (2, 4) comes back as (1, 1).
  if (area == 0) return {0, 0, z};
  return {(d.x * up.y - d.y * up.x) / area, (d.y * right.x - d.x * right.y) / area, z};
}

}  // namespace engine
