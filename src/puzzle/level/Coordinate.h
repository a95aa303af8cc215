#pragma once

#include "foundation/Host.h"
#include "utilities/Point.h"

// The board's geometry: its size in cells, the size of a cell in the world, and the ways between both. The board's
// centre is the origin.
struct Coordinate {
  int width = 9, height = 9;
  float sizeX = 1, sizeY = 1;
  float size = 1;

  // A unit of the canvas is the same piece of a board on every screen: that of the widest board on the narrowest one.
  static constexpr float worldOfUnit = 0.00822f;

  // Everything on a board goes by these measures. A cell is as large in every level.
  static void Measure(int width, int height) { Now() = {width, height, 0.588f, 0.57f, 0.588f}; }
  // Of the board in play.
  static Coordinate& Now() { return World::Current().Own<Coordinate>(); }

  static bool Contains(Point point) {
    const Coordinate& now = Now();
    return point.x >= 0 && point.x < now.width && point.y >= 0 && point.y < now.height;
  }

  // Cells counted row by row from the lower left.
  static Point IndexToPuzzle(int index) { return {index % Now().width, index / Now().width}; }
  static int PuzzleToIndex(int x, int y) { return y * Now().width + x; }
  static int PuzzleToIndex(Point point) { return PuzzleToIndex(point.x, point.y); }

  // The centre of a cell, also of one beyond the board.
  static Vec3 PuzzleToWorld(float x, float y) {
    const Coordinate& now = Now();
    return {now.sizeX * (x - static_cast<float>(now.width) * 0.5f + 0.5f),
            now.sizeY * (y - static_cast<float>(now.height) * 0.5f + 0.5f), 0};
  }
  static Vec3 PuzzleToWorld(Point point) {
    return PuzzleToWorld(static_cast<float>(point.x), static_cast<float>(point.y));
  }
  // The nearest cell; halfway between two, the even one.
  static Point WorldToPuzzle(Vec3 position);
};
