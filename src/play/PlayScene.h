#pragma once

#include <memory>

#include "foundation/Host.h"
#include "gamelog/LogHelperDataSource.h"
#include "outgame/OutgameEnterParams.h"
#include "puzzle/level/BoardEnums.h"
#include "session/Course.h"

class SceneLoadAsyncOperationWrapper;

// The ways into a level and back to the lobby.

// With which the play screen opens.
struct IngameEnterParams {
  const char* screen = "IngameMain";
  BoosterSlots useBoosters{};
  bool freeBoosterStatus = false;
  Course course = Course::Current();
};

// Makes a level the data root's current one. False when it has no file.
bool ChooseLevel(int stage);

// Shows what a level holds and asks for, and goes there if the player wants to; false if not. `zone` is where the
// player comes from.
Task<bool> EnterLevel(int stage, LogHelperDataSource::ChanceZone zone);

// The moves of a level for which levels/moves.json says something else than its own file; -1 for any other.
int AdjustedMoves(int levelIndex);

// Whoever is past a booster's first level has it, however the player got there.
void UnlockPassedBoosters();

// Both show the picture of a scene change. The new scene comes after a second, however fast it loads.
using SceneChange = std::shared_ptr<SceneLoadAsyncOperationWrapper>;
Task<SceneChange> ChangePlayScene(IngameEnterParams params);
Task<SceneChange> ChangeLobbyScene(OutgameEnterParams params);
