#pragma once

#include <boost/describe.hpp>

#include "engine/draw/Canvas.h"
#include "foundation/Host.h"

// As long as it is switched on, touches pass through a canvas.
class UIInputBlocker : public Component {
 public:
  Ref<engine::Canvas> canvas;

  void Enabled() override { canvas->takesHits = false; }
  // Both may go at once.
  void Disabled() override {
    if (canvas) canvas->takesHits = true;
  }

 private:
  BOOST_DESCRIBE_CLASS(UIInputBlocker, (), (canvas), (), ())
};
