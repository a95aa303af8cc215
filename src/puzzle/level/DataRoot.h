#pragma once

#include <optional>

#include "puzzle/level/LevelData.h"

namespace Data {

// A record of the player's that belongs to no level.
template <class T>
class RecordHolder final : public ContextHolder<T> {
 public:
  using Record = T;

  std::string key;

  const std::string& GetKey() const override { return key; }
};

using Options = RecordHolder<OptionsRecord>;
using Tutorial = RecordHolder<TutorialRecord>;
using GameData = RecordHolder<GameDataRecord>;
using UserData = RecordHolder<UserRecord>;

// Whether two players' states are the same. A timer may be missing on the left, and isNewHeartTimeUpdateRewarded is not
// compared.
bool operator==(UserData& left, UserData& right);

// All that the game knows of its levels and of the player's progress.
struct Root {
  Options options;
  Tutorial tutorialdata;
  GameData gamedata;
  UserData userdata;
  LevelData currentLevel;  // chosen last; no part of the root's files

  std::vector<LevelRecordData> levelData;  // by stage
  std::optional<ItemUnlockLevel> itemUnlockLevel;

  int StarCount();
  int ThreeStarCount();
  // The first level that is not cleared, or the last one of all.
  int LastLevel();
  // The level before the first that is not cleared, -1 for none, or the last one of all.
  int LastClearLevelIndex();
};

}  // namespace Data

// The data root that the whole game shares. It is loaded when it is first asked for.
class Root {
 public:
  // Throws when it cannot be loaded; the next call tries again.
  static ::Data::Root& Data();
  static bool IsLoaded();

  // Chooses the data set that the next load takes.
  static void SetPostfix(const std::string& postfix);
  static const std::string& GetPostfix();
  static void Reload();
};
