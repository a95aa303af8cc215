#pragma once

#include "player/ContextHolder.h"
#include "player/PlayerRecords.h"
#include "puzzle/level/LevelData.h"

namespace Data {

// A record of the player's that belongs to no level.
template <class T>
class RecordHolder final : public ContextHolder<T> {
 public:
  std::string key;

  explicit RecordHolder(std::string key = {}) : key(std::move(key)) {}

  const std::string& GetKey() const override { return key; }
};

using Options = RecordHolder<OptionsRecord>;
using Tutorial = RecordHolder<TutorialRecord>;
using GameData = RecordHolder<GameDataRecord>;
using UserData = RecordHolder<UserRecord>;

// Whether two players' states are the same. A timer may be missing on the left, and isNewHeartTimeUpdateRewarded is not
// compared.
bool operator==(UserData& left, UserData& right);

// A level of the index, with what the player reached in it.
struct LevelRecordData final : LevelEntry, ContextHolder<LevelRecord> {
  LevelRecordData() = default;
  explicit LevelRecordData(LevelEntry entry) : LevelEntry(std::move(entry)) {}

  const std::string& GetKey() const override { return key; }
};

// All that the game knows of its levels and of the player's progress.
struct Root {
  Options options;
  Tutorial tutorialdata;
  GameData gamedata;
  UserData userdata;
  LevelData currentLevel;  // chosen last; no part of the index, so it outlasts that

  std::vector<LevelRecordData> levelData;  // by stage
  int pathEnd = 0;                         // as the index says; see PlannerBuild
  std::optional<ItemUnlockLevel> itemUnlockLevel;

  Root() = default;
  explicit Root(const LevelIndex& index);
  LevelIndex Index() const;

  // The chosen level's own entry, with the player's record. Throws while none is chosen.
  LevelRecordData& CurrentEntry() { return levelData.at(static_cast<std::size_t>(currentLevel.stage)); }

  int StarCount();
  int ThreeStarCount();
  // The first level that is not cleared, or the last one of the path.
  int LastLevel();
  // The level before the first that is not cleared, -1 for none, or the last one of all.
  int LastClearLevelIndex();
};

}  // namespace Data
