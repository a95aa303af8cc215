#pragma once

#include "engine/draw/Camera.h"
#include "foundation/Host.h"

// Publishes the camera that every scene's main canvas is seen by. Stands beside the camera and stays through scene
// changes.
class CameraManager : public Component {
 public:
  static inline Ref<engine::Camera> MainCamera;

  void Created() override {
    MainCamera = Get<engine::Camera>();
    World::Current().Keep(Object());
  }
};
