#pragma once

#include "play/popups/LeagueLayout.h"
#include "play/popups/LevelViews.h"
#include "puzzle/level/ScoreInfo.h"
#include "ui/screens/Question.h"

enum class ClearType : int { Next, Replay, Close };

struct ClearQuestion {
  using Answer = ClearType;
  const char* screen = InLeague("ClearChampsPopup", "ClearPopup");
  ScoreInfo scoreInfo;
  int prevStar = 0;               // the level's stars before this attempt
  int friendKey = 0, pieces = 0;  // pieces of a friend that the level has brought
};

// The chosen level, won: its goals, its score, and its stars, of which the new ones pop in one after another.
class ClearPopup : public Screen<ClearQuestion> {
 public:
  void OnPreExit() override { StopRoutines(); }
  void OnBackButton(bool&) override {}

  void OnClickNext() { Close(ClearType::Next); }
  void OnClickClose() { Close(ClearType::Close); }

 private:
  void OnOpen(const ClearQuestion& question) override;
  Routine CoNewFriend();
  Routine CoAnimation(ClearQuestion question);
  Routine CoCountUp(int points);

  std::vector<Ref<SceneObject>> stars;
  std::vector<Ref<engine::Particles>> particle;
  Ref<engine::Text> levelNumber, score;
  std::vector<Ref<PuzzleMission>> missions;
  Ref<engine::Image> bgOut, titleBG;
  Ref<SceneObject> goalHardLevel, btnNext, found;
  Ref<engine::Image> collectionIcon;
  Ref<engine::Text> collectionCount;

  BOOST_DESCRIBE_CLASS(ClearPopup, (UIBase), (OnClickNext, OnClickClose), (),
                       (stars, particle, levelNumber, score, missions, bgOut, titleBG, goalHardLevel, btnNext, found,
                        collectionIcon, collectionCount))
};
