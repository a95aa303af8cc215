#pragma once

#include <vector>

#include "puzzle/level/LevelRecords.h"

// Which steps of a level's tutorial are due. Each is given out once in an attempt.
class TutorialInfo {
 public:
  // At the start of an attempt.
  static void TutorialInit(Data::LevelGameData& level);
  // Those for so many moves, in their order.
  static std::vector<Data::TutorialModel> GetTutorials(Data::LevelGameData& level, int turn);
};
