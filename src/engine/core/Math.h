#pragma once

#include <cmath>
#include <cstdint>
#include <optional>
#include <string_view>

namespace engine {

struct Vec2 {
  float x = 0, y = 0;

  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vec2 operator*(Vec2 a, float f) { return {a.x * f, a.y * f}; }
  friend Vec2 operator/(Vec2 a, float f) { return {a.x / f, a.y / f}; }
  friend bool operator==(const Vec2&, const Vec2&) = default;
  float Length() const { return std::hypot(x, y); }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;

  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  friend Vec3 operator*(Vec3 a, float f) { return {a.x * f, a.y * f, a.z * f}; }
  friend Vec3 operator/(Vec3 a, float f) { return {a.x / f, a.y / f, a.z / f}; }
  Vec3& operator+=(Vec3 b) { return *this = *this + b; }
  friend bool operator==(const Vec3&, const Vec3&) = default;
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
  Vec2 XY() const { return {x, y}; }
};

inline Vec3 AtDepth(Vec2 place, float z) { return {place.x, place.y, z}; }

// Red, green, blue and opacity from 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  // 0xRRGGBB
  static constexpr Color Hex(std::uint32_t rgb, float a = 1) {
    return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
            static_cast<float>(rgb & 255) / 255, a};
  }
  // "#RRGGBB" or "#RRGGBBAA"
  static std::optional<Color> Read(std::string_view text);
  friend Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
  friend bool operator==(const Color&, const Color&) = default;
};

// A rectangle by its lower left corner.
struct Box {
  float x = 0, y = 0, width = 0, height = 0;

  bool Contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
  friend bool operator==(const Box&, const Box&) = default;
};

// Where a piece of the scene lies in the world: the x and y axes, the depth scale and the origin. Seen by a camera
// that looks straight along z, a turn about x or y is a change of width or height.
struct Placement {
  Vec2 right{1, 0}, up{0, 1};
  float depth = 1;
  Vec3 origin;

  static Placement Of(Vec3 position, Vec3 degrees, Vec3 scale);

  Vec3 Apply(Vec3 p) const {
    return {right.x * p.x + up.x * p.y + origin.x, right.y * p.x + up.y * p.y + origin.y, depth * p.z + origin.z};
  }
  // The place before Apply. A flattened axis gives 0 there.
  Vec3 Undo(Vec3 p) const;
  friend Placement operator*(const Placement& outer, const Placement& inner) {
    const auto turn = [&](Vec2 v) { return outer.right * v.x + outer.up * v.y; };
    return {turn(inner.right), turn(inner.up), outer.depth * inner.depth, outer.Apply(inner.origin)};
  }
};

}  // namespace engine
