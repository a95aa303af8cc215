/*
 * Lists the cells that a special reaches. GetBlastPattern picks the shapes for the kind, and
 * Pattern adds their cells one shape after another, without removing doubles.
 */
#include "puzzle/board/BlastPattern.h"

#include <algorithm>

namespace {

class Pattern {
 public:
  Pattern(int width, int height) : width_(width), height_(height) {}

  // Both ends included, cut to the board.
  Pattern& Area(int left, int right, int bottom, int top) {
    // A shape wholly off the board runs from a higher to a lower bound and adds nothing: column -1
    // would go from 0 to -1.
    for (int x = std::max(left, 0); x <= std::min(right, width_ - 1); ++x)
      for (int y = std::max(bottom, 0); y <= std::min(top, height_ - 1); ++y) cells_.push_back({x, y});
    return *this;
  }
  Pattern& Square(Point center, int radius) {
    return Area(center.x - radius, center.x + radius, center.y - radius, center.y + radius);
  }
  Pattern& Column(int x) { return Area(x, x, 0, height_ - 1); }
  Pattern& Row(int y) { return Area(0, width_ - 1, y, y); }
  Pattern& All() { return Area(0, width_ - 1, 0, height_ - 1); }

  // Moves the list out, so it is the last call on a pattern.
  std::vector<Point> Cells() { return std::move(cells_); }

 private:
  int width_, height_;
  std::vector<Point> cells_;
};

}  // namespace

std::vector<Point> GetBlastPattern(BlockItem kind, Point center, int width, int height) {
  Pattern pattern(width, height);
  switch (kind) {
    case BlockItem::NONE: break;
    case BlockItem::COL: pattern.Column(center.x); break;
    case BlockItem::ROW: pattern.Row(center.y); break;
    // Radius 1 gives 3 by 3 cells, but only 4 in a corner.
    case BlockItem::BOMB: pattern.Square(center, 1); break;
    // The centre is in both lines and comes twice.
    case BlockItem::COLROW: pattern.Column(center.x).Row(center.y); break;
    case BlockItem::BIGCOLROW:
      for (int beside = -1; beside <= 1; ++beside) pattern.Column(center.x + beside).Row(center.y + beside);
      break;
    case BlockItem::BIGBOMB: pattern.Square(center, 3); break;
    case BlockItem::POP:
    case BlockItem::EXTENDCOLROW:
    case BlockItem::EXTENDBOMB:
    // The colour is not looked at here; IsColorBlast tells for which kinds it matters.
    case BlockItem::BIGPOP: pattern.All(); break;
  }
  return pattern.Cells();
}
