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
  // What the level has brought: pieces of a friend, bears for the event shop, a piece of the treasure map.
  int friendKey = 0, pieces = 0, bears = 0;
  bool hasMapPiece = false;
};

// The chosen level, won: its goals, its score, and its stars, of which the new ones pop in one after another.
class ClearPopup : public Screen<ClearQuestion> {
 public:
  void OnPreExit() override { StopRoutines(); }
  void OnBackButton(bool&) override {}

  void OnClickNext() { CloseWith(ClearType::Next); }
  void OnClickClose() { CloseWith(ClearType::Close); }
  Routine OnClickGetPackageClear();

 private:
  void OnOpen(const ClearQuestion& question) override;
  void ShowFound(const ClearQuestion& question);
  void CloseWith(ClearType answer);
  Routine CoNewFriend();
  Routine CoAnimation(ClearQuestion question);
  Routine CoCountUp(int points);

  std::optional<int> newFriend_;  // a place in the album. Nobody leaves before they have met

  std::vector<Ref<SceneObject>> stars;
  std::vector<Ref<engine::Particles>> particle;
  Ref<engine::Text> levelNumber, score;
  std::vector<Ref<PuzzleMission>> missions;
  Ref<engine::Image> bgOut, titleBG;
  Ref<SceneObject> goalHardLevel, btnNext, found;
  Ref<SceneObject> episode;  // its chest can be opened
  Ref<engine::Image> collectionIcon;
  std::vector<Ref<SceneObject>> finds;  // bears, a piece of the map, pieces of a friend, the league's trophy
  std::vector<Ref<engine::Text>> findCounts;

  BOOST_DESCRIBE_CLASS(ClearPopup, (UIBase), (OnClickNext, OnClickClose, OnClickGetPackageClear), (),
                       (stars, particle, levelNumber, score, missions, bgOut, titleBG, goalHardLevel, btnNext, found,
                        episode, collectionIcon, finds, findCounts))
};
