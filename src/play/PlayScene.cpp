/*
 * Leads from a stage number into the play scene, and back to the lobby. EnterLevel has ChooseLevel
 * set the data root's current level, asks the player, and starts the scene change with the
 * boosters chosen. Both directions share ChangeScene, which holds the new scene back for a second.
 */
#include "play/PlayScene.h"

#include <map>

#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "foundation/Guard.h"
#include "lives/HeartSystem.h"
#include "play/popups/FreeBoosterPopup.h"
#include "play/popups/PlayBooster.h"
#include "play/popups/ReadyPopup.h"
#include "player/PathProgress.h"
#include "player/Root.h"
#include "puzzle/level/LevelGameDataLoader.h"
#include "session/SceneLoading.h"
#include "ui/screens/SceneUIManager.h"

bool ChooseLevel(int stage) try {
  Data::Root& root = Root::Data();
  const auto level = Data::LevelGameDataLoader::LoadLevelGameData(stage);
  // Nothing in the root has changed yet, so a level that cannot be loaded leaves the current one
  // in place.
  if (!level) return false;
  root.currentLevel = {root.levelData.at(static_cast<std::size_t>(stage)), *level};
  // The table wins over the level's own limit; -1, or 0, keeps that limit.
  if (const int moves = AdjustedMoves(stage); moves > 0) root.currentLevel.touchLimit = moves;
  return true;
}
FAILS_WITH(false)

Task<bool> EnterLevel(int stage, LogHelperDataSource::ChanceZone zone) {
  if (!ChooseLevel(stage)) co_return false;
  // Only gets the screen ready; whether it is due is asked again once the player has chosen to
  // play.
  if (FreeBoosterQuestion::IsDue()) SceneUIManager::Instance()->Prepare(FreeBoosterQuestion{}.screen);
  const ReadyChoice choice = co_await Asked(ReadyQuestion{});
  // Lives are checked after the choice, however long the player took. The chosen level stays
  // current even when this ends in false.
  if (!choice.plays || !HeartSystem::HasLife()) co_return false;
  const bool isFree =
      FreeBoosterQuestion::IsDue() && co_await Asked(FreeBoosterQuestion{.zone = zone}) == READY_BOOSTER::ON;
  // Nobody waits for the change, so true means that it was started, not that the scene stands.
  ChangePlayScene({.useBoosters = choice.boosters, .freeBoosterStatus = isFree}).Forget();
  co_return true;
}

int AdjustedMoves(int levelIndex) try {
  // Read and parsed anew at each call, with level numbers as text keys. A failure ends in -1, just
  // like a level without an entry.
  const auto file = engine::Resources::Load<engine::TextAsset>("levels/moves");
  const auto moves = engine::FromJsonText<std::map<std::string, int>>(file->text);
  const auto limit = moves.find(std::to_string(levelIndex));
  return limit == moves.end() ? -1 : limit->second;
}
FAILS_WITH(-1)

void UnlockPassedBoosters() {
  // The comparison is strict: a booster of level 10 is unlocked at 11, not at 10.
  for (const PlayBooster& booster : playBoosters)
    if (PathProgress::LastLevel() > booster.unlockLevel()) booster.Unlock();
}

// ---- scenes ----

static Task<SceneChange> ChangeScene(std::string name, UIParameter params, bool isLoadingPlayScene) {
  const Ref<SceneUIManager> screens = SceneUIManager::Instance();
  // The new scene hides one picture. While a change runs, another request gives that one, whose picture stands already.
  if (!screens->isSceneChanging) SceneLoading::ShowIndicator(isLoadingPlayScene);
  // Set only after the test above, or the picture would never be shown.
  screens->isSceneChanging = true;
  const SceneChange change = screens->ChangeScene(name, std::move(params));
  // The scene may load meanwhile but not take over until the second has passed. The caller gets
  // the change right after it is allowed, perhaps before the scene is active.
  change->allowSceneActivation = false;
  co_await Seconds(1);
  change->allowSceneActivation = true;
  co_return change;
}

Task<SceneChange> ChangePlayScene(IngameEnterParams params) { return ChangeScene("IngameV2", params, true); }
Task<SceneChange> ChangeLobbyScene(OutgameEnterParams params) { return ChangeScene("OutgameV2", params, false); }
