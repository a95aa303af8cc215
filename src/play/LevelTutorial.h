#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"
#include "play/popups/TutorialOverlay.h"

class BoardWindow;
class BoosterBar;
class PuzzleCtrl;

// Leads through the steps that a level's file holds, each when so many moves are made. What the player taps in the
// overlay happens on the board or in the booster bar.
class LevelTutorial : public Component {
 public:
  void Created() override;

  // The chosen level begins.
  void Begin();
  // Whatever is shown goes.
  void Stop();

 private:
  using Step = Data::TutorialModel;

  void OnTouchCount(int count);
  Routine CoTutorial(std::vector<Step> steps);
  Routine CoMeetBear();
  Routine CoSettle();
  Routine CoShow(Step step, TutorialQuestion question);
  TutorialQuestion QuestionOf(const Step& step) const;
  PointList CellsBesideBears() const;
  void Perform(const Step& step, Point cell);

  bool isShowTutorial_ = false;  // in this attempt
  bool isSkip_ = false;          // the player has seen enough

  // Parts of the template.
  Ref<PuzzleCtrl> puzzleCtrl;
  Ref<BoardWindow> window;
  Ref<BoosterBar> boosterBar;
  Ref<SceneObject> goals;

  BOOST_DESCRIBE_CLASS(LevelTutorial, (), (), (), (puzzleCtrl, window, boosterBar, goals))
};
