#pragma once

#include "engine/controls/Pointer.h"
#include "puzzle/board/BlockGrid.h"
#include "ui/screens/Question.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

struct TutorialAnswer {
  bool skips = true;  // the player wants no more steps; also when the overlay could not be shown
  Point cell{-100, -100};
};

// One step of a level's tutorial, with the things on the play screen at which it may point.
struct TutorialQuestion {
  using Answer = TutorialAnswer;
  const char* screen = "TutorialOverlay";
  Data::TutorialModel step;
  Ref<BlockGrid> grid;
  PointList cells;                // of the board; the hand points at the first
  PointList gates;                // those that take home what the step speaks of
  Ref<SceneObject> object;        // a booster's button, the goals
  Ref<SceneObject> friendOnRail;  // who says it; nothing where nobody has room
};

// Lets a step's targets stand in the light and everything else a little darker, with a hand at the first of them and a
// sentence. A tap on a target closes it and is the player's move; a step that only tells something closes with any tap.
class TutorialOverlay : public Screen<TutorialQuestion>, public engine::IPointerDown {
 public:
  void CreateImpl() override;
  void StartEnterAnimation(std::function<void()> endCallback) override;
  void OnPreExit() override;
  void OnBackButton(bool&) override {}
  void OnPointerDown(const engine::PointerEvent& event) override;

  void OnClickNext() { CloseAnimation({}); }

 private:
  // What is lit and takes the tap; in this object's own units.
  struct Target {
    engine::Box area;
    Point cell{-100, -100};
  };

  void OnOpen(const TutorialQuestion& question) override;
  void PointAtTargets();
  Routine CoPlaceBubble(Ref<SceneObject> friendOnRail);
  void AddTargets(const TutorialQuestion& question);
  void Darken();
  void Outline(const PointList& cells, const BlockGrid& grid);
  void Outline(const SceneObject& object);
  void SetArrows(const TutorialQuestion& question);
  void StartFinger();
  template <class View>
  Ref<View> Mark(Vec3 place);
  void ClearMarks();
  void LeaveDark();
  Routine CloseAnimation(TutorialAnswer answer);

  TutorialQuestion question_;
  Ref<engine::Animator> speaker_;
  std::vector<Target> targets_;
  std::vector<Ref<SceneObject>> marks_;  // outlines and arrows of this step
  Ref<SceneObject> dark_;                // everything but its targets
  bool isButton_ = false, isClosing_ = false;

  // Parts of the template.
  Ref<SceneObject> shades, shade, markRoot, finger, form, bgRoot, panel, tail, tapAniwhere, btnSkip;
  Ref<engine::Text> message;
  float showDuration = 0.7f, closeDuration = 0.3f;

  BOOST_DESCRIBE_CLASS(TutorialOverlay, (UIBase), (OnClickNext), (),
                       (shades, shade, markRoot, finger, form, bgRoot, panel, tail, tapAniwhere, btnSkip, message,
                        showDuration, closeDuration))
};
