#pragma once

#include <vector>

#include "puzzle/level/BoardEnums.h"
#include "utilities/Point.h"

// The cells of a board that a special at `center` reaches, in the order in which they are crushed; none for NONE.
// BIGCOLROW names the cells around it twice, which hits them twice.
std::vector<Point> GetBlastPattern(BlockItem kind, Point center, int width, int height);

// Kinds that reach only blocks of their own colour.
constexpr bool IsColorBlast(BlockItem kind) {
  return kind == BlockItem::POP || kind == BlockItem::EXTENDCOLROW || kind == BlockItem::EXTENDBOMB;
}
