#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// Buttons for what developers can do just now: everything, as on the panel's tab, or what one screen offers.
class CheatView : public Component {
 public:
  // Those of the screen on which it stands.
  bool isOfScreen = false;

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  void Refresh();

  Ref<SceneObject> cheatParent;
  BOOST_DESCRIBE_CLASS(CheatView, (), (isOfScreen), (), (cheatParent))
};
