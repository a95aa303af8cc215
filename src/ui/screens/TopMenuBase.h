#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "foundation/TSNBehaviour.h"

// Kinds of panels and buttons by their numbers; the game names its own.
using TopMenuResourcePanelType = int;
using TopMenuButtonType = int;

// What the top menu shows above a screen, in this order.
struct TopMenuState {
  std::vector<TopMenuResourcePanelType> resPanelTypes;
  std::vector<TopMenuButtonType> btnTypes;
};

// The one bar of lives, coins and buttons that stands above the screens that ask for it.
class TopMenuBase : public TSNBehaviour {
 public:
  virtual void SetState(const TopMenuState& state);
  // Nothing where the menu has no such panel or button.
  Ref<SceneObject> GetResourcePanel(TopMenuResourcePanelType type) const;
  Ref<SceneObject> GetButton(TopMenuButtonType type) const;

 protected:
  // By their types; a place may be empty.
  std::vector<Ref<SceneObject>> resGOs, buttons;

 private:
  BOOST_DESCRIBE_CLASS(TopMenuBase, (), (), (resGOs, buttons), ())
};
