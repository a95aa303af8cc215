#pragma once

#include <vector>

#include "utilities/Point.h"

// The corners that a line round some cells passes, each a step of one cell from the last, and the first once more at
// the end. Corner (x, y) is the upper right one of cell (x, y), with y upwards. The line keeps what it surrounds on its
// left.
using CellOutline = std::vector<Point>;

// What the outlines of a set of cells are: round each group of cells that touch, if only at a corner, and round each
// gap that they enclose. Gaps that touch only at a corner are two.
class CellOutlines {
 public:
  // Throws for a cell with a negative coordinate.
  explicit CellOutlines(const std::vector<Point>& cells);

  std::vector<CellOutline> groups, gaps;

  int Width() const { return width_; }
  int Height() const { return height_; }
  // False beyond the edges.
  bool Holds(Point cell) const { return At(cells_, cell) != 0; }

 private:
  using Grid = std::vector<int>;

  int At(const Grid& grid, Point cell) const;
  int& Place(Grid& grid, Point cell) const;
  int Label(Grid& labels, bool cellsOrGaps) const;
  bool ReachesTheEdge(const Grid& labels, int label) const;
  CellOutline Trace(const Grid& labels, int label) const;

  int width_ = 0, height_ = 0;
  Grid cells_;
};
