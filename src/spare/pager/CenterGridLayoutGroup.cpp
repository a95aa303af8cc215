/*
 * Places the active children of an object in a grid, aligned within its padding. LateTick lays out
 * only when rects have changed. LayOut settles the columns and rows, splits the children into
 * lines and asks one Axis for each direction where a cell goes.
 */
#include "spare/pager/CenterGridLayoutGroup.h"

#include <algorithm>
#include <cmath>

namespace {

// One direction of the grid.
struct Axis {
  float start, room;  // within the padding
  float cell, gap;
  engine::Side align;
  bool turns;  // counts from the far side

  int Fitting(int count) const {
    // A cell needs its gap except the last, so one gap is added to the room: 320 with cells of 100
    // and gaps of 10 gives 330 / 110 = 3. The small extra keeps rounding from losing a cell that
    // just fits.
    return cell + gap <= 0 ? count : std::max(1, static_cast<int>((room + gap + 0.001f) / (cell + gap)));
  }
  // The place of one among so many.
  float Place(int index, int count) const {
    // What is left beside the cells: two of 100 with a gap of 10 leave 110 of 320, so in the
    // middle they begin at 55.
    const float rest = room - static_cast<float>(count) * (cell + gap) + gap;
    const float begin = align == engine::Side::Low ? 0 : align == engine::Side::Middle ? rest / 2 : rest;
    return start + begin + static_cast<float>(turns ? count - 1 - index : index) * (cell + gap);
  }
};

}  // namespace

void CenterGridLayoutGroup::LateTick() {
  if (changes_ == engine::Rect::Changes()) return;
  LayOut();
  // Read again after the layout, so that moving the cells does not itself call for another one.
  changes_ = engine::Rect::Changes();
}

void CenterGridLayoutGroup::LayOut() {
  std::vector<SceneObject*> cells;
  std::ranges::copy_if(Object().Children(), std::back_inserter(cells), &SceneObject::IsActiveItself);
  const int count = static_cast<int>(cells.size());
  if (count == 0) return;

  const Vec2 size = Object().GetRect().Size();
  const Axis x{padding.left, size.x - padding.left - padding.right, cellSize.x, spacing.x, alignX, beginsAtRight};
  const Axis y{padding.top, size.y - padding.top - padding.bottom, cellSize.y, spacing.y, alignY, beginsBelow};
  // Rounds up: 7 cells in 3 columns need 3 rows. A constraint below 1 counts as 1.
  const int fixed = std::max(constraintCount, 1), needed = (count + fixed - 1) / fixed;
  const int columns = constraint == GridConstraint::FixedColumnCount ? fixed
                      : constraint == GridConstraint::FixedRowCount  ? needed
                                                                     : x.Fitting(count);
  const int rows = constraint == GridConstraint::FixedColumnCount ? needed
                   : constraint == GridConstraint::FixedRowCount  ? fixed
                                                                  : y.Fitting(count);
  const int inLine = goesDown ? rows : columns, lines = (count + inLine - 1) / inLine;
  // Lines for which there is no room go on beyond the others, which stay in their places.
  for (int i = 0; i < count; ++i) {
    // The last line may be shorter and is aligned by its own length: of 7 cells in lines of 3, the
    // seventh is placed as a line of one.
    const int line = i / inLine, place = i % inLine, length = std::min(inLine, count - line * inLine);
    const float left = goesDown ? x.Place(line, std::min(lines, columns)) : x.Place(place, length);
    const float top = goesDown ? y.Place(place, length) : y.Place(line, std::min(lines, rows));
    engine::Rect& rect = cells[static_cast<std::size_t>(i)]->GetRect();
    // Anchored to the upper left corner, where y grows upwards, so distances from the top are
    // negated.
    rect.SetAnchors({0, 1}, {0, 1});
    rect.SetOffsets({left, -top - cellSize.y}, {left + cellSize.x, -top});
  }
}
