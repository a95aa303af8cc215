#pragma once

#include "engine/draw/Camera.h"
#include "foundation/Host.h"

// Fits a thing of the world, which was placed for a screen of 2:3 or 3:2, to the player's, once when it is made. It
// keeps its distance from the edges that it follows; between two opposite ones it keeps its share of the way.
class GUIAnchor2 : public Component {
 public:
  // Whether it grows with the screen's width or its height, and whether in that direction only.
  enum class Scaling { None, All, Horizon, OrthAll, OrthHorizon };

  Ref<engine::Camera> viewCamera;  // the main one when none is given
  bool left = false, right = false, top = false, bottom = false;
  Scaling scale = Scaling::None;
  float rate = 1;  // how much of all this happens
  // Screens of another shape than these, width by height, are left alone.
  float minAspect = 0, maxAspect = 2;

  void Created() override;
};
