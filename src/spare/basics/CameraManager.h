#pragma once

#include "engine/draw/Camera.h"

// Every scene brings its own camera; this is the one by which its main canvas is seen.
class CameraManager {
 public:
  static Ref<engine::Camera> MainCamera() { return engine::Camera::Main(); }
};
