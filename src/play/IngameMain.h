#pragma once

#include <string>

#include "platform/ApplicationEventHelper.h"
#include "play/Attempt.h"
#include "play/PlayScene.h"
#include "puzzle/control/PuzzleCtrlEventHandler.h"
#include "ui/screens/Question.h"
#include "ui/screens/SelectableBlocker.h"

class BoosterBar;
class LevelTutorial;
class PlayMenu;
class PuzzleCtrl;
struct AtStake;
namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

// The play screen. It stands at the bottom of the scene for as long as a level is played and holds the level's board.
// It starts each attempt, shows its moves, and leads on when the level is won, lost or given up. The boosters and the
// menu look after themselves.
class IngameMain : public Screen<IngameEnterParams>, public ISelectableBlocker, IApplicationEventListener {
 public:
  void OnPreExit() override;
  void OnBackButton(bool& offPrevUI) override;

  bool IsAllowSelectable(const std::string&) override;
  void OnClicked(const std::string&) override {}
  int GetPriority() const override { return 2; }

  // Starts the current level from its beginning.
  void Init();

  // With the next level `agent` plays, until it is destroyed or taken away again: its course is Measured. A person's
  // level ends here and costs no life.
  void SetAgent(Ref<SceneObject> agent);
  // Starts the current level for it, with so many moves.
  void StartAgent(int moves);

  // For developers: nothing happens unless the player's profile may cheat. Whatever is open over the board goes. The
  // level is won with so many stars; it and those after it are won without a word, and the next one begins.
  void OnCheatStarClear(int cheatStarCount);
  void OnCheatClearLevels(int count);
  // The same for one level of the editor's, with coins for the piggy bank; after the last one comes the lobby.
  void OnEditClear();

  // Writes a picture of the screen to ScreenShot/Level among the program's files, under the level's number.
  static void ScreenShot();
  // One of each level as it begins.
  Routine CoStartScreenShot();

 private:
  void CreateImpl() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationQuit() override { EndIfWon(); }
  void ClearWay();
  void ForgetLevel();
  void OnOpen(const IngameEnterParams& params) override;
  void FitCamera();
  void SetCtrlPosition();

  // the start of a level
  void SetHardLevelUI();
  Routine CoBeginLevel();
  Routine CoPresentLevel();
  void PlayAgain(const BoosterSlots& useBoosters, bool freeBooster = false);

  // while it is played
  void OnRemainCount(int count, bool isContinue);
  Routine CoBringMoves(int before, int count);
  void OnCrashBlocker(BlockBlocker kind);
  void OnPlaceBooster(std::size_t slot);
  void ActivateTapToSkip(bool isOn);
  void OnPlayWinningStreak(const std::string& animationName);
  void OnWinningStreakAnimationEventCallback(int evData);

  // False when there is an attempt, which ends in its own way.
  bool LeaveWithoutAttempt(bool isOver) const;

  // won
  void OnGoalsMet();
  void EndIfWon();
  void OnPrevClear(const ScoreInfo& scoreInfo);
  void OnClear(const ScoreInfo& scoreInfo, int totalTouchCount);
  Routine CoWin(ScoreInfo scoreInfo);
  bool GoesOnInPlace() const;

  // lost
  AtStake GetAtStake() const;
  void OnFail(GameOver type);
  Routine CoContinue();
  Routine OnLeave();
  Routine NoContinue(GameOver type);

  BoosterSlots useBoosters_{};
  std::string transaction_;  // of all their uses
  bool freeBooster_ = false;
  Course course_;    // a person's
  Attempt attempt_;  // over where the course knows none
  Ref<SceneObject> agent_;
  Routine bringingMoves_;

  // Parts of the template.
  Ref<PuzzleCtrl> puzzleCtrl;
  Ref<BoosterBar> boosterBar;
  Ref<PlayMenu> menu;
  Ref<LevelTutorial> tutorial;
  Ref<engine::Text> remainCount, moreMoves;
  Ref<SceneObject> topPoint, bottomPoint;
  Ref<engine::Image> bg, moveBG, goalBG, topUIBG, bottomUIBG, progressBG;
  Ref<SceneObject> hardGoal, tapToSkip;
  Ref<engine::Animator> winningStreakAnimation;

  BOOST_DESCRIBE_CLASS(IngameMain, (UIBase), (OnLeave), (),
                       (puzzleCtrl, boosterBar, menu, tutorial, remainCount, moreMoves, topPoint, bottomPoint, bg,
                        moveBG, goalBG, topUIBG, bottomUIBG, progressBG, hardGoal, tapToSkip, winningStreakAnimation,
                        OnWinningStreakAnimationEventCallback))
};
