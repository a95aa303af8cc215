#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// The panel's tab of buttons: one for everything that developers can do just now.
class CheatView : public Component {
 public:
  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  void Refresh();

  Ref<SceneObject> cheatParent;
  BOOST_DESCRIBE_CLASS(CheatView, (), (), (), (cheatParent))
};
