#pragma once

#include <stdexcept>
#include <vector>

#include "utilities/Point.h"

// A value for each cell of a board, column by column.
template <class T>
class CellGrid {
 public:
  CellGrid() = default;
  CellGrid(int width, int height)
      : width_(width), height_(height), cells_(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}

  bool Contains(Point cell) const { return cell.x >= 0 && cell.x < width_ && cell.y >= 0 && cell.y < height_; }

  // A cell beyond the edge throws.
  decltype(auto) operator[](Point cell) { return cells_[Index(cell)]; }
  decltype(auto) operator[](Point cell) const { return cells_[Index(cell)]; }

 private:
  std::size_t Index(Point cell) const {
    if (!Contains(cell)) throw std::out_of_range("a cell beyond the board");
    return static_cast<std::size_t>(cell.x) * static_cast<std::size_t>(height_) + static_cast<std::size_t>(cell.y);
  }

  int width_ = 0, height_ = 0;
  std::vector<T> cells_;
};
