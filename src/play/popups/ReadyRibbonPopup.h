/*
 * Announces a level's goals without asking for anything. It has no buttons and gives no answer;
 * its own routine closes it.
 */
#pragma once

#include "play/popups/LevelViews.h"
#include "session/LeagueLayout.h"
#include "ui/screens/Question.h"

// Drops in when a level starts, shows its goals for a moment and goes.
struct ReadyRibbonQuestion {
  const char* screen = InLeague("ReadyRibbonChampsPopup", "ReadyRibbonPopup");
};

class ReadyRibbonPopup : public Screen<ReadyRibbonQuestion> {
 public:
  // Ignored, so that only the routine closes the popup.
  void OnBackButton(bool&) override {}

 private:
  void OnOpen(const ReadyRibbonQuestion& question) override;
  Routine CoReadyRibbonPopupAnimation();

  // The part that moves and folds, while the popup itself stays in place.
  Ref<SceneObject> root;
  std::vector<Ref<PuzzleMission>> missions;
  // May be empty, so check before use.
  Ref<engine::Image> ribbonBackground;
  Ref<engine::Text> levelNumber;
  Ref<SceneObject> goalHardLevel;

  BOOST_DESCRIBE_CLASS(ReadyRibbonPopup, (UIBase), (), (),
                       (root, missions, ribbonBackground, levelNumber, goalHardLevel))
};
