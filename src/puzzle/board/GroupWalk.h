#pragma once

#include <array>
#include <vector>

#include "puzzle/board/CellGrid.h"

// The four cells beside one, in the order in which every search over the board takes them.
constexpr std::array<Point, 4> Around(Point cell) {
  const auto [x, y] = cell;
  return {{{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}}};
}

// `first` and what hangs together with it: from each member on to the cells beside it that `joins` admits, nearest
// first.
template <class Block, class Joins>
std::vector<Block> WalkGroup(const CellGrid<Block>& blocks, const Block& first, Joins joins) {
  CellGrid<char> isMet(blocks.Width(), blocks.Height());
  isMet[first->point] = true;
  std::vector<Block> group{first};
  for (std::size_t next = 0; next < group.size(); ++next)
    for (const Point cell : Around(group[next]->point))
      if (char* met = isMet.Find(cell); met && !*met && joins(cell)) {
        *met = true;
        group.push_back(blocks[cell]);
      }
  return group;
}
