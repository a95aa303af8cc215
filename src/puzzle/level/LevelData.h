#pragma once

#include "puzzle/level/ContextHolder.h"
#include "puzzle/level/LevelRecords.h"
#include "puzzle/level/PlayerRecords.h"

namespace Data {

// One entry of the level index: what the level path shows of a level, and what the player reached in it.
struct LevelRecordData final : ContextHolder<LevelRecord> {
  using Record = LevelRecord;

  std::string author;
  std::string key;
  int stage = 0;  // counted from 0
  std::vector<MissionInfo> missionInfo;
  bool isHardLevel = false;

  const std::string& GetKey() const override { return key; }

  BOOST_DESCRIBE_CLASS(LevelRecordData, (), (author, key, stage, missionInfo, isHardLevel), (), ())
};

// The level as it is played: all that its file says. What the player reached in it stands in its entry alone.
struct LevelData : LevelGameData {
  LevelData() { stage = -1; }
  // The entry's key, stage, author and goals win over those of the file.
  LevelData(const LevelRecordData& entry, const LevelGameData& file);
};

}  // namespace Data
