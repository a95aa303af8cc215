#pragma once

#include "autoplay/CustomSolverResult.h"
#include "puzzle/level/LevelRecords.h"

struct CountedPlay {
  int level = 1, number = 1;  // which play of that level it is
  int moves = 0;
  float care = 1;  // see ChooseTap
};

// Plays a level on a board that nobody sees, a won one to the end of its bonus.
CustomSolverResult PlayUnseen(Data::LevelGameData level, const CountedPlay& play);
