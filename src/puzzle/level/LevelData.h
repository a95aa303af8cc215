#pragma once

#include "puzzle/level/LevelIndex.h"

namespace Data {

// The level as it is played: all that its file says.
struct LevelData : LevelGameData {
  LevelData() { stage = -1; }
  // The entry's key, stage, author and goals win over those of the file.
  LevelData(const LevelEntry& entry, const LevelGameData& file);

  // Whoever has failed so often gets easier colours.
  bool IsEasyAfter(int failures) const { return failures >= dynamicRate; }
};

}  // namespace Data
