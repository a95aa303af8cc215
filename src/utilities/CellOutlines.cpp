/*
 * Turns a list of cells into closed lines round its groups and round the gaps inside them. The
 * constructor does all the work: it marks the cells in a grid, numbers connected areas with Label
 * and follows the border of each wanted area with Trace. Gaps take the same path, except that
 * those reaching the grid's edge are open to the outside and dropped.
 */
#include "utilities/CellOutlines.h"

#include <algorithm>
#include <span>
#include <stdexcept>

CellOutlines::CellOutlines(const std::vector<Point>& cells) {
  for (Point cell : cells) {
    if (cell.x < 0 || cell.y < 0) throw std::out_of_range("a cell beyond the board: " + cell.ToString());
    width_ = std::max(width_, cell.x + 1);
    height_ = std::max(height_, cell.y + 1);
  }
  cells_.resize(static_cast<std::size_t>(width_) * static_cast<std::size_t>(height_));
  // A cell that is listed twice just sets its mark again. Without cells the grid is empty and both
  // lists stay so.
  for (Point cell : cells) Place(cells_, cell) = 1;

  Grid labels(cells_.size());
  const int lastGroup = Label(labels, true);
  for (int label = 1; label <= lastGroup; ++label) groups.push_back(Trace(labels, label));

  // Gaps are numbered from 1 again. With the old numbers left in, group 1 and gap 1 would look
  // like one area to Trace.
  std::ranges::fill(labels, 0);
  const int lastGap = Label(labels, false);
  for (int label = 1; label <= lastGap; ++label)
    if (!ReachesTheEdge(labels, label)) gaps.push_back(Trace(labels, label));
}

// Places outside count as 0, which lets Trace look at all four cells round a corner on the border.
int CellOutlines::At(const Grid& grid, Point cell) const {
  const bool isInside = cell.x >= 0 && cell.x < width_ && cell.y >= 0 && cell.y < height_;
  return isInside ? grid[static_cast<std::size_t>(cell.y * width_ + cell.x)] : 0;
}

// Has no check of its own, so the cell must lie inside the grid.
int& CellOutlines::Place(Grid& grid, Point cell) const {
  return grid[static_cast<std::size_t>(cell.y * width_ + cell.x)];
}

// Numbers the groups of cells, or of gaps, from the top row down. Gives the last number.
int CellOutlines::Label(Grid& labels, bool cellsOrGaps) const {
  static constexpr Point around[]{{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
  // The four sides come first in the list and the diagonals after them. Cells thus join at
  // corners, while gaps join only along sides.
  const std::span neighbours(around, cellsOrGaps ? 8 : 4);
  const auto isFree = [&](Point cell) {
    return cell.x >= 0 && cell.x < width_ && cell.y >= 0 && cell.y < height_ && Holds(cell) == cellsOrGaps &&
           At(labels, cell) == 0;
  };
  int last = 0;
  for (int y = height_ - 1; y >= 0; --y)
    for (int x = 0; x < width_; ++x) {
      if (!isFree({x, y})) continue;
      std::vector<Point> group{{x, y}};
      Place(labels, {x, y}) = ++last;
      // The group grows while this loop runs, so it goes by index; an iterator could become
      // invalid. A cell gets its number as it joins, which keeps it from joining twice.
      for (std::size_t next = 0; next < group.size(); ++next)
        for (Point step : neighbours) {
          const Point cell = group[next] - step;
          if (!isFree(cell)) continue;
          Place(labels, cell) = last;
          group.push_back(cell);
        }
    }
  return last;
}

bool CellOutlines::ReachesTheEdge(const Grid& labels, int label) const {
  for (int x = 0; x < width_; ++x)
    if (At(labels, {x, 0}) == label || At(labels, {x, height_ - 1}) == label) return true;
  for (int y = 0; y < height_; ++y)
    if (At(labels, {0, y}) == label || At(labels, {width_ - 1, y}) == label) return true;
  return false;
}

// Walks along the outer edge, from the lower left corner of the lowest cell on.
CellOutline CellOutlines::Trace(const Grid& labels, int label) const {
  // The first hit is the leftmost cell of the area's lowest row. None of its other cells touch the
  // lower left corner, so the line meets that corner again only at its end.
  const auto first = std::ranges::find(labels, label) - labels.begin();
  const Point start(static_cast<int>(first) % width_ - 1, static_cast<int>(first) / width_ - 1);
  CellOutline corners{start};
  Point step;
  // The single cell (0, 0) gives the sums 4, 8, 1 and 2, and so the corners (-1, -1), (0, -1), (0,
  // 0), (-1, 0) and (-1, -1) again.
  do {
    const Point at = corners.back();
    const auto holds = [&](int x, int y) { return At(labels, {at.x + x, at.y + y}) == label; };
    // The four cells round a corner, counter-clockwise from the lower left one.
    switch (holds(0, 0) | holds(1, 0) << 1 | holds(1, 1) << 2 | holds(0, 1) << 3) {
      case 1:
      case 3:
      case 7: step = {-1, 0}; break;
      case 2:
      case 6:
      case 14: step = {0, -1}; break;
      case 4:
      case 12:
      case 13: step = {1, 0}; break;
      case 8:
      case 9:
      case 11: step = {0, 1}; break;
      // Two cells that touch only here: the line turns so that both stay in one outline.
      case 5: step = {step.y == 1 ? 1 : -1, 0}; break;
      case 10: step = {0, step.x == -1 ? 1 : -1}; break;
      default: throw std::logic_error("an outline left its cells at " + at.ToString());
    }
    corners.emplace_back(at.x + step.x, at.y + step.y);
  } while (corners.back() != start);
  return corners;
}
