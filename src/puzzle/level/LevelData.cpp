/*
 * Copies a level's file first, then lets the index entry's fields win, isHardLevel included.
 */
#include "puzzle/level/LevelData.h"

namespace Data {

LevelData::LevelData(const LevelEntry& entry, const LevelGameData& file) : LevelGameData(file) {
  isHardLevel = entry.isHardLevel;
  author = entry.author;
  key = entry.key;
  missionInfo = entry.missionInfo;
  stage = entry.stage;
}

}  // namespace Data
