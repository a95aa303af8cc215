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

// Where most of several steps lead that were made from {0, 0}; up and down win a tie.
constexpr DirectionType MainWay(Point steps) {
  const int sideways = steps.x < 0 ? -steps.x : steps.x, upright = steps.y < 0 ? -steps.y : steps.y;
  if (sideways > upright) return steps.x > 0 ? DirectionType::RIGHT : DirectionType::LEFT;
  return steps.y > 0 ? DirectionType::UP : DirectionType::DOWN;
}

// The second way leads back along the first.
constexpr bool IsReverseDirection(int way, int next) {
  return way != DirectionType::NONE && next != DirectionType::NONE && way != next &&
         Step(Step({}, way), next) == Point{};
}
