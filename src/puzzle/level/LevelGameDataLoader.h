#pragma once

#include <optional>

#include "puzzle/level/LevelRecords.h"

namespace Data {

class LevelGameDataLoader {
 public:
  // The level with that stage, counted from 0, or nothing when its file is missing or damaged.
  static std::optional<LevelGameData> LoadLevelGameData(int index);
};

}  // namespace Data
