#pragma once

#include "play/popups/BoosterIcon.h"
#include "play/popups/LevelViews.h"
#include "play/popups/LostHeart.h"
#include "puzzle/control/PuzzleCtrlInterface.h"
#include "puzzle/level/LevelGoals.h"
#include "session/LeagueLayout.h"
#include "ui/screens/Question.h"

class AnimatorContinuousPlayer;

struct ReadyChoice {
  bool plays = false;
  BoosterSlots boosters{};
};

struct ReadyQuestion {
  using Answer = ReadyChoice;
  const char* screen = InLeague("ReadyChampsPopup", "ReadyPopup");
  bool isTryAgain = false;
  bool hasLostLife = false;
  LevelGoals goals;  // of the lost attempt
};

// Stands before the chosen level: its goals, the stars already earned, and three boosters to take along. After a lost
// attempt it shows which goals were met and offers another.
class ReadyPopup : public Screen<ReadyQuestion> {
 public:
  void OnPostEnter() override;
  void OnBackButton(bool& offPrevUI) override;

  void OnClickItem(int index);
  // Without a life it leads to where they are sold.
  Routine OnClickPlay();
  void OnClickClose() { Close(); }
  Routine OnClickHardLevelBanner();
  void OnClickDataSync();

 private:
  void OnOpen(const ReadyQuestion& question) override;
  void RefreshAllBoosterIcons();
  void GiveFirstBoosters();
  Routine CoBuyBooster(Ref<BoosterIcon> icon);

  // a hard level's offer
  bool IsHelpOffered() const;
  void SetHardLevelBanner();
  void OfferHelpOnce();
  static void PauseHelp();

  bool isTryAgain_ = false, hasLostLife_ = false;
  BoosterSlots useBoosters_{};

  Ref<SceneObject> lumi, starRoot, choose, hardLevelBadge, hardlevelBanner, dataSync;
  std::vector<Ref<SceneObject>> stars;
  Ref<LostHeart> heart;
  Ref<engine::Text> playBtnText, levelNumber, friendHint;
  std::vector<Ref<BoosterIcon>> boosterIcons;
  std::vector<Ref<PuzzleMission>> missions;
  Ref<AnimatorContinuousPlayer> winningStreakAnimation;
  Ref<engine::Image> bgOut, titleBG;

  BOOST_DESCRIBE_CLASS(ReadyPopup, (UIBase),
                       (OnClickItem, OnClickPlay, OnClickClose, OnClickHardLevelBanner, OnClickDataSync), (),
                       (lumi, starRoot, choose, hardLevelBadge, hardlevelBanner, dataSync, stars, heart, playBtnText,
                        levelNumber, friendHint, boosterIcons, missions, winningStreakAnimation, bgOut, titleBG))
};
