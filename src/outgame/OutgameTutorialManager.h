#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <string>
#include <vector>

#include "foundation/TSNBehaviour.h"
#include "ui/screens/SelectableBlocker.h"

namespace engine {
class Canvas;
class Text;
}  // namespace engine

// One step of a guide: what stands out of the dark, and what ends it.
struct OutgameTutorial {
  Ref<SceneObject> fingerTarget;              // the hand points at it
  std::vector<std::string> allowButtonNames;  // the only ones that answer; "TutorialDimLayer" for a press anywhere
  std::string text;                           // in a bubble
  float textPosY = 0;                         // from the middle of the screen, upwards
  std::vector<Ref<SceneObject>> otherTutorialObjs;
  bool isTapAnywhereOn = false;  // says that a press anywhere goes on
  float tapAnywherePosY = -550;
  std::function<void()> finCallback;
};

// Shows the player something new, once, outside of the levels: all else lies in the dark and does not answer. The first
// press that is let through ends the step before the button does its work. So does the end of what the hand points at,
// and that of the scene.
class OutgameTutorialManager : public TSNBehaviour, public ISelectableBlocker {
 public:
  // False while another step shows: nothing happens then.
  static bool SetTutorials(OutgameTutorial step);
  static bool IsShowing() { return bool(shown_); }

  bool IsAllowSelectable(const std::string& buttonName) override;
  void OnClicked(const std::string&) override { End(); }
  int GetPriority() const override { return 1; }

  void LateFrameTick() override;
  void DestroyImpl() override { End(); }

 private:
  void Begin(OutgameTutorial step);
  void Lift(Ref<SceneObject> control);
  void Point();
  void End();

  static inline Ref<OutgameTutorialManager> shown_;
  OutgameTutorial step_;
  bool hasEnded_ = false;
  std::vector<Ref<engine::Canvas>> lifted_;

  // Parts of the template.
  Ref<SceneObject> finger, textNode, tapAnywhere;
  Ref<engine::Text> text;
  BOOST_DESCRIBE_CLASS(OutgameTutorialManager, (), (), (), (finger, textNode, tapAnywhere, text))
};
