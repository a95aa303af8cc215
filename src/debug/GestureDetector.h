#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// Three fingers, or the right mouse button, held for long enough. It tells once for each time they are held.
class GestureDetector : public Component {
 public:
  Event<> onGestureAccepted;
  float gestureSecond = 0.5f;  // of real time, however fast the game runs
  int gestureTouchCount = 3;

  void Tick() override;

 private:
  float gestureElapsed_ = 0;
  bool gestureAccepted_ = false;

  BOOST_DESCRIBE_CLASS(GestureDetector, (), (onGestureAccepted, gestureSecond, gestureTouchCount), (), ())
};
