/*
 * Stores one value per board cell in a single vector and walks the cells in the same order.
 * CellGrid turns a Point into a place column by column, and Cells() yields points in that order
 * for range-for loops. Find answers null beyond the edge, while indexing throws.
 */
#pragma once

#include <stdexcept>
#include <vector>

#include "utilities/Point.h"

// All cells of a board, column by column from the lower left.
class CellRange {
 public:
  class Iterator {
   public:
    Iterator(Point at, int height) : at_(at), height_(height) {}
    Point operator*() const { return at_; }
    Iterator& operator++() {
      // With width 2 and height 3, (0, 2) is followed by (1, 0), and (1, 2) by (2, 0), which is
      // end().
      if (++at_.y == height_) at_ = {at_.x + 1, 0};
      return *this;
    }
    friend bool operator==(const Iterator& a, const Iterator& b) { return a.at_ == b.at_; }

   private:
    Point at_;
    int height_;
  };

  // With height 0 the row test in ++ would never hold, so the width becomes 0 and begin equals
  // end.
  CellRange(int width, int height) : width_(height > 0 ? width : 0), height_(height) {}
  Iterator begin() const { return {{0, 0}, height_}; }
  Iterator end() const { return {{width_, 0}, height_}; }

 private:
  int width_, height_;
};

// A value for each cell of a board.
template <class T>
class CellGrid {
 public:
  CellGrid() = default;
  // Values start value-initialised: zero for numbers.
  CellGrid(int width, int height)
      : width_(width), height_(height), values_(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}

  int Width() const { return width_; }
  int Height() const { return height_; }
  bool Contains(Point cell) const { return cell.x >= 0 && cell.x < width_ && cell.y >= 0 && cell.y < height_; }
  CellRange Cells() const { return {width_, height_}; }

  // Nothing for a cell beyond the edge.
  T* Find(Point cell) { return Contains(cell) ? &values_[Place(cell)] : nullptr; }
  const T* Find(Point cell) const { return Contains(cell) ? &values_[Place(cell)] : nullptr; }
  // A cell beyond the edge throws.
  T& operator[](Point cell) { return values_[Index(cell)]; }
  const T& operator[](Point cell) const { return values_[Index(cell)]; }

 private:
  std::size_t Index(Point cell) const {
    // Without this, (2, -1) at height 9 would land on place 17, which is (1, 8).
    if (!Contains(cell)) throw std::out_of_range("a cell beyond the board");
    return Place(cell);
  }
  std::size_t Place(Point cell) const {
    return static_cast<std::size_t>(cell.x) * static_cast<std::size_t>(height_) + static_cast<std::size_t>(cell.y);
  }

  int width_ = 0, height_ = 0;
  std::vector<T> values_;
};
