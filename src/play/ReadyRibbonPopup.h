#pragma once

#include "play/GoalViews.h"
#include "ui/screens/UIBase.h"

// Drops in when a level starts, shows its goals for a moment and goes.
class ReadyRibbonPopup : public UIBase {
 public:
  void OnPreEnter(const UIParameter& parameter) override;
  void OnPreExit() override;
  void OnBackButton(bool&) override {}

 private:
  Routine CoReadyRibbonPopupAnimation();

  Ref<SceneObject> root;
  std::vector<Ref<PuzzleMission>> missions;
  Ref<engine::Image> ribbonBackground;
  Ref<engine::Text> levelNumber;
  Ref<SceneObject> goalHardLevel;

  BOOST_DESCRIBE_CLASS(ReadyRibbonPopup, (UIBase), (), (),
                       (root, missions, ribbonBackground, levelNumber, goalHardLevel))
};
