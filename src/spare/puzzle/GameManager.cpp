/*
 * Leads a game through its steps, with listeners told around each, and builds the manager and
 * model when the scene is first entered.
 */
#include "spare/puzzle/GameManager.h"

void GameManager::StartGame(const Data::LevelData* levelData, const BoosterSlots& useBoosters) try {
  OnStartGame(CALLBACK_TYPE::BEFORE);
  CurrentLevel.reset();
  // A copy of its own, which ReplayGame can set up again after the caller's level is gone.
  if (levelData) CurrentLevel = *levelData;
  InitBoard();
  Ctrl->SetReadyItems(useBoosters);
  OnStartGame(CALLBACK_TYPE::AFTER);
}
FAILS_WITH()

void GameManager::ReplayGame() try {
  OnReplayGame(CALLBACK_TYPE::BEFORE);
  InitBoard();
  OnReplayGame(CALLBACK_TYPE::AFTER);
}
FAILS_WITH()

void GameManager::Tell(Callback& callback) {
  callback(CALLBACK_TYPE::BEFORE);
  callback(CALLBACK_TYPE::AFTER);
}

// ---- its doors ----

void PlaySceneHandler::OnEnterScene(const std::vector<std::any>& param) try {
  if (!puzzleControl->IsInit()) puzzleControl->Init(std::make_shared<DefaultPuzzleModel>(), puzzleView);
  if (!DefaultGM) DefaultGM = std::make_shared<GameManager>(puzzleControl);
  // The cast wants exactly this pointer type; another type gives null and so no level, whereas a
  // missing entry throws.
  const auto* level = std::any_cast<const Data::LevelData*>(&param.at(0));
  const auto* boosters = std::any_cast<BoosterSlots>(&param.at(1));
  DefaultGM->StartGame(level ? *level : nullptr, boosters ? *boosters : BoosterSlots{});
}
FAILS_WITH()
