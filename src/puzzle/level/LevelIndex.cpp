/*
 * Builds an index with one entry for each stage, counted from 0, and derives the storage keys from
 * the positions: the fourth entry gets levelData.3.
 */
#include "puzzle/level/LevelIndex.h"

#include <fmt/format.h>

namespace Data {

LevelIndex::LevelIndex(int levels) : levelData(static_cast<std::size_t>(levels)) {
  for (int stage = 0; stage < levels; ++stage) levelData[static_cast<std::size_t>(stage)].stage = stage;
  SetKeys();
}

void LevelIndex::SetKeys() {
  options.key = "options";
  tutorialdata.key = "tutorialdata";
  gamedata.key = "gamedata";
  userdata.key = "userdata";
  for (std::size_t i = 0; i < levelData.size(); ++i) levelData[i].key = fmt::format("levelData.{}", i);
}

}  // namespace Data
