#pragma once

#include "foundation/Host.h"
#include "utilities/Point.h"

// The board's geometry: its size in cells, the size of a cell in the world, and the ways between both. The board's
// centre is the origin.
struct Coordinate {
  static inline int width = 9, height = 9;
  static inline float sizeX = 1, sizeY = 1;
  static inline float size = 1;

  static bool Contains(Point point) { return point.x >= 0 && point.x < width && point.y >= 0 && point.y < height; }

  // Cells counted row by row from the lower left.
  static Point IndexToPuzzle(int index) { return {index % width, index / width}; }
  static int PuzzleToIndex(int x, int y) { return y * width + x; }
  static int PuzzleToIndex(Point point) { return PuzzleToIndex(point.x, point.y); }

  // The centre of a cell, also of one beyond the board.
  static Vec3 PuzzleToWorld(float x, float y) {
    return {sizeX * (x - static_cast<float>(width) * 0.5f + 0.5f),
            sizeY * (y - static_cast<float>(height) * 0.5f + 0.5f), 0};
  }
  static Vec3 PuzzleToWorld(Point point) {
    return PuzzleToWorld(static_cast<float>(point.x), static_cast<float>(point.y));
  }
  // The nearest cell; halfway between two, the even one.
  static Point WorldToPuzzle(Vec3 position);
};
