#pragma once

#include <array>
#include <memory>

#include "play/BoosterButton.h"
#include "play/ContinuePopup.h"
#include "play/OutgameEnterParams.h"
#include "play/ReadyPopup.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "ui/screens/SceneUIManager.h"

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

// With which the play scene is entered.
struct IngameEnterParams {
  const char* screen = "IngameMain";
  BoosterSlots useBoosters{};
  bool freeBoosterStatus = false;
  bool isSolverPlay = false;  // somebody else starts the levels
};

// The play screen. It stands at the bottom of the scene for as long as a level is played, holds the level's board, and
// owns everything around it: moves and goals, boosters, the menu, and what follows a win or a loss.
class IngameMain : public Screen<IngameEnterParams>, public ISelectableBlocker {
 public:
  // Changes to the play scene for the data root's current level. The scene comes after a second, however fast it loads.
  static Task<std::shared_ptr<SceneLoadAsyncOperationWrapper>> ChangePlayScene(BoosterSlots useBoosters,
                                                                               bool freeBoosterStatus,
                                                                               bool isSolverPlay);
  // Leaves the level for the lobby, in the same way.
  static Task<std::shared_ptr<SceneLoadAsyncOperationWrapper>> ChangeLobbyScene(OutgameEnterParams result);
  // Makes a level the data root's current one. False when it has no file.
  static bool ChooseLevel(int stage);

  void OnPreExit() override;
  void OnBackButton(bool& offPrevUI) override;

  bool IsAllowSelectable(const std::string&) override { return true; }
  void OnClicked(const std::string&) override {}
  int GetPriority() const override { return 2; }

  // Starts the current level from its beginning.
  int Init();

  // ---- boosters ----

  // Whoever is past a booster's first level has it, however the player got there.
  static void UnlockPassedBoosters();
  // Which are locked, which are free, and how many of each the player has.
  int SetItemActive();
  int SetItemCount();
  // Shows that a booster waits for its tap; NONE for none.
  int SetItemCheck(UseItem item);
  void OnClickItem(int booster);

  // ---- the menu ----

  void OnClickMenu();
  void OnCloseFloatingButtons();
  void OnClickBgm();
  void OnClickSfx();
  void OnClickExit();

  // How many moves this program's levels really have where their files say otherwise; -1 for the file's own number.
  static int GetAndroidTouchLimit(int levelIndex);

 private:
  struct Booster;
  static const std::array<Booster, 4> boosters;

  // level start
  void OnOpen(const IngameEnterParams& params) override;
  void FitCamera();
  void Subscribe(bool joins);
  int LoadLevel(std::function<void()> callback);
  void SetCtrlPosition();
  int SetHardLevelUI();
  int CloseRibbonPopup();

  // what the level tells
  void OnRemainCount(int count, bool isContinue);
  void OnUseItem(UseItem item, bool isUsed);
  void ActivateTapToSkip(bool isOn);
  void OnPlayWinningStreak(const std::string& animationName);
  void OnWinningStreakAnimationEventCallback(int evData);
  void OnPrevClear(const ScoreInfo& scoreInfo);
  void OnClear(const ScoreInfo& scoreInfo, int totalTouchCount, const MissionList& puzzleMission);
  void OnFail(GameOver type, const MissionList& puzzleMission);

  // the end of a level
  void PayStars(int gained);
  void RaiseWinningStreak();
  int ShowClearPopup(const ScoreInfo& scoreInfo, int prevStar);
  void OnCloseClear(int prevStar, int star);
  void OnCloseContinue(GameOver type, ContinueType choice);
  int Continue(GameOver type, int addMoveCount);
  int NoContinue(GameOver type);
  int ShowReadyPopup();
  void OnCloseReady(const ReadyChoice& choice);

  bool IsArmed() const;

  BoosterSlots useBoosters_{};
  bool freeBooster_ = false;
  int retryCount_ = 0;  // continues taken in this attempt
  bool isFreeContinueOrRewardContinue_ = false;
  bool isClearTime_ = false;  // the goals are met
  bool isShowMenu_ = false;   // the menu is fully open
  Sequence seqFloatingButtons_;

  // Parts of the template.
  Ref<PuzzleCtrl> puzzleCtrl;
  Ref<engine::Text> remainCount;
  Ref<SceneObject> top, bottom, topPoint, bottomPoint;
  Ref<engine::Image> bg, moveBG, goalBG, topUIBG, bottomUIBG, progressBG;
  Ref<SceneObject> hardGoal, tapToSkip;
  std::vector<Ref<BoosterButton>> items;  // in the order of the boosters' table
  Ref<SceneObject> itemBlackBg, itemTutorial, activeIngameBoosterArea, deactiveIngameBoosterArea;
  Ref<engine::Image> itemIcon;
  Ref<engine::Text> itemTitle, itemTutorialText;
  Ref<SceneObject> floatingButtons, menuCurtain, bgmRoot, sfxRoot, exitRoot, bgmCheck, sfxCheck;
  Ref<engine::Animator> winningStreakAnimation;

  BOOST_DESCRIBE_CLASS(IngameMain, (UIBase),
                       (OnClickItem, OnClickMenu, OnCloseFloatingButtons, OnClickBgm, OnClickSfx, OnClickExit), (),
                       (puzzleCtrl, remainCount, top, bottom, topPoint, bottomPoint, bg, moveBG, goalBG, topUIBG,
                        bottomUIBG, progressBG, hardGoal, tapToSkip, items, itemBlackBg, itemTutorial,
                        activeIngameBoosterArea, deactiveIngameBoosterArea, itemIcon, itemTitle, itemTutorialText,
                        floatingButtons, menuCurtain, bgmRoot, sfxRoot, exitRoot, bgmCheck, sfxCheck,
                        winningStreakAnimation, OnWinningStreakAnimationEventCallback))
};
