#pragma once

#include "play/popups/LevelViews.h"
#include "session/LeagueLayout.h"
#include "session/LevelWon.h"
#include "ui/screens/Question.h"

enum class ClearType : int { Next, Replay, Close };

struct ClearQuestion {
  using Answer = ClearType;
  const char* screen = InLeague("ClearChampsPopup", "ClearPopup");
  LevelWon won;
};

class CollectionAnimationHandler;

// The chosen level, won: its goals, its score, its stars, of which the new ones pop in one after another, and what else
// it has brought.
class ClearPopup : public Screen<ClearQuestion> {
 public:
  void OnPreExit() override { StopRoutines(); }
  void OnBackButton(bool&) override {}

  void OnClickNext() { CloseWith(ClearType::Next); }
  void OnClickClose() { CloseWith(ClearType::Close); }
  Routine OnClickGetPackageClear();
  void OnClickDataSync();

 private:
  void OnOpen(const ClearQuestion& question) override;
  void ShowMissing(const LevelWon& won);
  void ShowDataSync();
  void ShowFound(const std::vector<Find>& all);
  void ShowButtons(bool hasChest);
  void CloseWith(ClearType answer);
  Routine CoNewFriend();
  Routine CoFinale();
  Routine CoAnimation(int prevStar, int star);
  Routine CoLand();
  Routine CoCountUp(int points);

  std::optional<int> newFriend_;  // a place in the album. Nobody leaves before they have met

  std::vector<Ref<SceneObject>> stars;
  std::vector<Ref<engine::Particles>> particle;
  Ref<engine::Text> levelNumber, score;
  std::vector<Ref<PuzzleMission>> missions;
  Ref<engine::Image> bgOut, titleBG;
  Ref<SceneObject> missing;  // how little it was to the next star
  Ref<engine::Image> missingShare;
  Ref<CollectionAnimationHandler> cheering;
  Ref<SceneObject> finale;
  std::vector<Ref<CollectionAnimationHandler>> everybody;
  Ref<SceneObject> goalHardLevel, btnNext, dataSync, found;
  Ref<SceneObject> episode, btnLater;  // its chest can be opened
  Ref<SceneObject> find;               // the pattern of them all
  std::vector<Ref<SceneObject>> finds_;

  BOOST_DESCRIBE_CLASS(ClearPopup, (UIBase), (OnClickNext, OnClickClose, OnClickGetPackageClear, OnClickDataSync), (),
                       (stars, particle, levelNumber, score, missions, bgOut, titleBG, goalHardLevel, btnNext, dataSync,
                        found, episode, btnLater, missing, missingShare, cheering, finale, everybody, find))
};
