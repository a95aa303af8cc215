#pragma once

#include "foundation/IHandlerBase.h"
#include "foundation/SingletonBehaviour.h"
#include "spare/puzzle/DefaultPuzzleControl.h"
#include "spare/puzzle/IGameScene.h"

enum class CALLBACK_TYPE : int { BEFORE, AFTER };

// The course of a game over any control. Each step is told before and after it; one that fails is not told after.
class GameManager {
 public:
  using Callback = Event<CALLBACK_TYPE>;
  Callback OnStartGame, OnClearGame, OnFailGame, OnLeaveGame, OnReplayGame;
  Ref<PuzzleControlBehaviour> Ctrl;
  std::optional<Data::LevelData> CurrentLevel;

  explicit GameManager(Ref<PuzzleControlBehaviour> puzzleControl) : Ctrl(puzzleControl) {}

  void StartGame(const Data::LevelData* levelData, const BoosterSlots& useBoosters);
  void ClearGame() { Tell(OnClearGame); }
  void FailGame() { Tell(OnFailGame); }
  void LeaveGame() { Tell(OnLeaveGame); }
  void ReplayGame();

 private:
  void InitBoard() { Ctrl->InitBoard(CurrentLevel ? &*CurrentLevel : nullptr); }
  static void Tell(Callback& callback);
};

// Hands what buttons report to a game's control.
class InputHandler : public Component {
 public:
  std::shared_ptr<GameManager> GM;

  void OnClickBlock(Ref<BlockHandler> block) {
    if (GM) GM->Ctrl->OnClickBlock(block);
  }
  void OnClickUseItem(UseItem item) {
    if (GM) GM->Ctrl->OnClickUseItem(item);
  }
};

// The scene's door to such a game.
class PlaySceneHandler : public SingletonBehaviour<PlaySceneHandler>, public IGameScene, public IHandlerBase {
 public:
  Ref<DefaultPuzzleView> puzzleView;
  Ref<DefaultPuzzleControl> puzzleControl;
  std::shared_ptr<GameManager> DefaultGM;  // made when the scene is first entered

  // Takes the level (const Data::LevelData*) and the boosters chosen for it (BoosterSlots).
  void OnEnterScene(const std::vector<std::any>& param) override;
  void OnLeaveScene() override {}
};
