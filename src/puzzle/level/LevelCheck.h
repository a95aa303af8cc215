#pragma once

#include <string>
#include <vector>

#include "puzzle/level/LevelRecords.h"

// Something that is wrong with a level as it is drawn.
struct LevelFault {
  std::string text;
  std::vector<int> cells = {};  // where, by their place in the records
  bool isUnfinished = false;    // it can be saved like that, but not given to players
};

// What keeps a level from being won or played as meant. Goals that the board grows or that rules bring in while it is
// played need not lie on it.
std::vector<LevelFault> JudgeLevel(const Data::LevelGameData& level);

// ---- proposals for whoever draws levels ----

// A goal for each kind that can be one, with all that the board holds of it. There is room for four.
std::vector<MissionInfo> ProposeGoals(const Data::LevelGameData& level);

// The scores for one to three stars: what the goals bring, and more for a tenth and a fifth of the moves left.
std::vector<int> ProposeStars(const Data::LevelGameData& level, int goalPoints);

// Opens a gate at the foot of each column with a heroine, or of all columns when rules bring some in.
void AddGates(Data::LevelGameData& level);
