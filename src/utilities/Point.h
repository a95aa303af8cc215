#pragma once

#include <cstddef>
#include <functional>

// A cell by its column and row.
struct Point {
  int x = 0, y = 0;

  friend bool operator==(Point, Point) = default;
  friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
};

template <>
struct std::hash<Point> {
  std::size_t operator()(Point point) const { return static_cast<std::size_t>(point.x ^ point.y); }
};
