/*
 * Turns a place in the world into the nearest cell, undoing PuzzleToWorld on each axis.
 */
#include "puzzle/level/Coordinate.h"

#include <cmath>

// Nothing is clamped: a place beyond the board gives a cell beyond it.
Point Coordinate::WorldToPuzzle(Vec3 position) {
  const auto nearest = [](float place, float cellSize, int cells) {
    return static_cast<int>(std::lrint(place / cellSize + static_cast<float>(cells) * 0.5f - 0.5f));
  };
  const Coordinate& now = Now();
  return {nearest(position.x, now.sizeX, now.width), nearest(position.y, now.sizeY, now.height)};
}
