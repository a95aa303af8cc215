#pragma once

#include <cstddef>
#include <functional>
#include <string>

// A cell by its column and row. In the compass, a smaller y is further north.
struct Point {
  enum class CardinalDirection : int { None = -1, N, NE, E, SE, S, SW, W, NW };

  int x = 0, y = 0;

  constexpr Point() = default;
  constexpr Point(int x, int y) : x(x), y(y) {}
  // Each coordinate held within [min, max].
  constexpr Point(int x, int y, int min, int max) : x(Held(x, min, max)), y(Held(y, min, max)) {}

  friend constexpr bool operator==(Point, Point) = default;
  friend constexpr Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }

  float DistanceTo(Point other) const;
  // One of the four direct neighbours.
  bool Adjacent(Point other) const;
  // The side of `other` on which this point lies, however far away.
  CardinalDirection DirectionTo(Point other) const;
  // "[3,5]"
  std::string ToString() const;

 private:
  static constexpr int Held(int value, int min, int max) { return value > max ? max : value < min ? min : value; }
};

template <>
struct std::hash<Point> {
  std::size_t operator()(Point point) const { return static_cast<std::size_t>(point.x ^ point.y); }
};
