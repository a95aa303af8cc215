#pragma once

#include <optional>

#include "puzzle/level/LevelRecords.h"

namespace Data {

// What the index says of a level.
struct LevelEntry {
  std::string author;
  std::string key;  // under which a player's record of it is stored
  int stage = 0;    // counted from 0
  std::vector<MissionInfo> missionInfo;
  bool isHardLevel = false;

  friend bool operator==(const LevelEntry&, const LevelEntry&) = default;
};
BOOST_DESCRIBE_STRUCT(LevelEntry, (), (author, key, stage, missionInfo, isHardLevel))

// All levels of a data set, and the keys under which a player's records are stored.
struct LevelIndex {
  struct Record {
    std::string key;
    BOOST_DESCRIBE_CLASS(Record, (), (key), (), ())
  };

  std::vector<LevelEntry> levelData;  // by stage
  int pathEnd = 0;                    // so many of them form the path; none: all
  std::optional<ItemUnlockLevel> itemUnlockLevel;
  Record options, tutorialdata, gamedata, userdata;

  LevelIndex() = default;
  // So many levels of which nothing is said, with all keys.
  explicit LevelIndex(int levels);

  // Each key is the path of its member.
  void SetKeys();

  BOOST_DESCRIBE_CLASS(LevelIndex, (), (levelData, itemUnlockLevel, options, tutorialdata, gamedata, userdata, pathEnd),
                       (), ())
};

}  // namespace Data
