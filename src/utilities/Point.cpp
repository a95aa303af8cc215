/*
 * Measures how far apart two cells are and on which side of the other this one lies, both from the
 * difference between them.
 */
#include "utilities/Point.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>

float Point::DistanceTo(Point other) const {
  const Point way = *this - other;
  return std::sqrt(static_cast<float>(way.x * way.x + way.y * way.y));
}

bool Point::Adjacent(Point other) const { return DistanceTo(other) == 1; }

Point::CardinalDirection Point::DirectionTo(Point other) const {
  // The order must follow CardinalDirection, because the index found is cast to it.
  static constexpr std::array<Point, 8> clockwise{
      {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}}};
  const Point way = *this - other;
  // Cell (5,2) against (3,7) differs by (2,-5), which is held to (1,-1): index 1, NE. Equal cells
  // match nothing.
  const auto found = std::ranges::find(clockwise, Point(way.x, way.y, -1, 1));
  return found == clockwise.end() ? CardinalDirection::None : static_cast<CardinalDirection>(found - clockwise.begin());
}

std::string Point::ToString() const { return fmt::format("[{},{}]", x, y); }
