#pragma once

#include "puzzle/level/ContextHolder.h"
#include "puzzle/level/LevelRecords.h"
#include "puzzle/level/PlayerRecords.h"

namespace Data {

struct LevelData;

// One entry of the level index: what the level path shows of a level, and what the player reached in it.
struct LevelRecordData final : ContextHolder<LevelRecord> {
  using Record = LevelRecord;

  std::string author;
  std::string key;
  int stage = 0;  // counted from 0
  std::vector<MissionInfo> missionInfo;
  bool isHardLevel = false;

  LevelRecordData() = default;
  explicit LevelRecordData(LevelData& level);

  const std::string& GetKey() const override { return key; }

  BOOST_DESCRIBE_CLASS(LevelRecordData, (), (author, key, stage, missionInfo, isHardLevel), (), ())
};

// The level as it is played: all that its file says, and the player's record, which it shares by its key with the
// level's entry in the index. Each holds a copy; whichever saves last is what is stored.
struct LevelData final : ContextHolder<LevelRecord>, LevelGameData {
  using Record = LevelRecord;

  LevelData() { stage = -1; }

  const std::string& GetKey() const override { return key; }

  void Set(LevelRecordData& data);
  void Set(const LevelGameData& data);
  // The entry's key, stage, author and goals win over those of the file.
  void Set(LevelRecordData& recordData, const LevelGameData& gameData);
};

}  // namespace Data
