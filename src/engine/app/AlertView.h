#pragma once

#include "engine/core/Scene.h"
#include "engine/device/Alerts.h"

namespace engine {

// Draws the alert that shows, in front of everything, and takes the player's answer. It needs neither a scene nor the
// game's drawings.
class AlertView {
 public:
  // From now on the player answers.
  AlertView();

 private:
  void BeginFrame();
  void Build(const Alert& alert);

  Ref<SceneObject> root_;
  int shown_ = 0;
};

}  // namespace engine
