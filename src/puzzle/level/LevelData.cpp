#include "puzzle/level/LevelData.h"

namespace Data {

LevelRecordData::LevelRecordData(LevelData& level)
    : author(level.author),
      key(level.key),
      stage(level.stage),
      missionInfo(level.missionInfo),
      isHardLevel(level.isHardLevel) {
  SetRecord(level.record());
}

void LevelData::Set(LevelRecordData& data) {
  SetRecord(data.record());
  isHardLevel = data.isHardLevel;
  author = data.author;
  key = data.key;
  missionInfo = data.missionInfo;
  stage = data.stage;
}

void LevelData::Set(const LevelGameData& data) { static_cast<LevelGameData&>(*this) = data; }

void LevelData::Set(LevelRecordData& recordData, const LevelGameData& gameData) {
  Set(gameData);
  Set(recordData);
}

}  // namespace Data
