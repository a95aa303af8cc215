#pragma once

#include <cstdint>
#include <vector>

#include "foundation/Host.h"
#include "puzzle/level/BoardEnums.h"
#include "utilities/Point.h"

// How far an outline stands off its cells, in cells. Negative is left and down.
struct OutlineOffset {
  float left = 0, right = 0, top = 0, bottom = 0;
};

// From cells to lines: which cells hang together, where their outline runs, and how its corners are rounded.
//
// A corner (x, y) is the upper right one of that cell, so (-1, -1) is the lower left one of the board. An outline is a
// row of corners one step apart with its region on the left, and ends where it began.
namespace SameToolMesh {

// A number for each cell, 0 outside.
struct CellMap {
  int width = 0, height = 0;
  std::vector<std::uint8_t> values;

  CellMap(int width, int height, std::uint8_t value = 0);
  std::uint8_t At(int x, int y) const { return Contains(x, y) ? values[Index(x, y)] : std::uint8_t{0}; }
  void Set(int x, int y, std::uint8_t value) { values.at(Index(x, y)) = value; }
  bool Contains(int x, int y) const { return x >= 0 && x < width && y >= 0 && y < height; }

 private:
  std::size_t Index(int x, int y) const { return static_cast<std::size_t>(x * height + y); }
};

// `inside` at the cells given and `outside` at the rest of the smallest map from (0, 0) that holds them all.
CellMap CreateBitMapFromBlocks(const std::vector<Point>& cells, std::uint8_t inside, std::uint8_t outside);

// Numbers the regions of cells that are not 0, from 1 on, and gives how many there are. With `use8Way` cells that touch
// at a corner belong together.
int ConnectedComponentLabeling(const CellMap& cells, CellMap& labels, bool use8Way);

// The outer outline of a region, or nothing when there is none of that number.
std::vector<Point> CreateEdgePointsForLabel(const CellMap& labels, std::uint8_t label);

// The outlines of all regions, and those of the holes that they enclose.
std::vector<std::vector<Point>> OutlinesOf(const CellMap& cells);
std::vector<std::vector<Point>> HolesOf(const CellMap& cells);

// The outline in the board's units, away from its cells by the offset. `isHole`: it runs round what the cells enclose.
std::vector<Vec3> GetOffsetPoints(const std::vector<Point>& outline, const CellMap& cells, Vec2 cellSize,
                                  const OutlineOffset& offset, bool isHole);

// Three points in place of each right angle.
std::vector<Vec3> MakeRound(const std::vector<Vec3>& path, float radius);

// The frame's corner piece where the outline turns.
const char* GetBoundSpriteName(Direction enter, Direction exit);

}  // namespace SameToolMesh
