#pragma once

#include "engine/draw/Renderer.h"
#include "foundation/Host.h"

// Takes pictures with the camera on its object, which is switched off and shows nothing by itself. What lies over all
// cameras is not in them.
class RenderTextureCamera : public Component {
 public:
  // In pixels; no larger than the window.
  int width = 256, height = 256;
  bool useFullScreen = false;

  void Created() override;
  engine::Picture BuildTexture2D();
};
