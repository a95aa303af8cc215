/*
 * Turns each click that Control lets through into its own event.
 */
#pragma once

#include "engine/controls/Control.h"

namespace engine {

class Button : public Control {
 public:
  Event<> click;

  void TakeClick() override { click(); }
};

BOOST_DESCRIBE_STRUCT(Button, (Control), (click))

}  // namespace engine
