#pragma once

#include "puzzle/level/BoardEnums.h"
#include "utilities/Point.h"

// One step of a block's travel: the cell that it reaches, and the way it goes there.
struct Move {
  Point point;
  DirectionType direction = DirectionType::NONE;
};
