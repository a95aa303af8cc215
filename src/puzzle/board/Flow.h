#pragma once

#include "puzzle/level/BoardEnums.h"
#include "utilities/Point.h"

// Ways across the board: DirectionType and its like, as the numbers that the records hold.

// The cell that lies so many steps that way; NONE stays.
constexpr Point Step(Point from, int way, int steps = 1) {
  switch (DirectionType(way)) {
    case DirectionType::DOWN: return {from.x, from.y - steps};
    case DirectionType::UP: return {from.x, from.y + steps};
    case DirectionType::LEFT: return {from.x - steps, from.y};
    case DirectionType::RIGHT: return {from.x + steps, from.y};
    case DirectionType::NONE: break;
  }
  return from;
}

// The second way leads back along the first.
constexpr bool IsReverseDirection(int way, int next) {
  return way != DirectionType::NONE && next != DirectionType::NONE && way != next &&
         Step(Step({}, way), next) == Point{};
}
