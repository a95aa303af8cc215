#pragma once

#include <optional>
#include <string_view>

#include "puzzle/level/LevelRecords.h"

namespace Data {

class LevelGameDataLoader {
 public:
  // The level with that stage, counted from 0, or nothing when its file is missing or damaged.
  static std::optional<LevelGameData> LoadLevelGameData(int index);
  // The level that a file's bytes hold. Throws unless it can be played.
  static LevelGameData Read(std::string_view bytes);
};

}  // namespace Data
