#pragma once

#include <boost/describe.hpp>

#include "engine/controls/Button.h"
#include "ui/screens/ButtonGraphics.h"

// The button of every screen: it asks the blockers before it acts, and is heard.
class TSNButton : public engine::Button {
 public:
  void TakeClick() override;

 protected:
  void Show(engine::ControlState state, bool atOnce) override { graphics_.Show(*this, state, atOnce); }

 private:
  ButtonGraphics graphics_;
  BOOST_DESCRIBE_CLASS(TSNButton, (engine::Button), (), (), ())
};
