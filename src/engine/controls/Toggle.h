#pragma once

#include <vector>

#include "engine/controls/Control.h"

namespace engine {

class ToggleGroup;

// A control that is on or off.
class Toggle : public Control {
 public:
  // Inside the call that changes it, and only if it does.
  Event<bool> changed;
  // Shown while it is on.
  Ref<SceneObject> mark;

  bool IsOn() const { return isOn; }
  void SetOn(bool on);
  void SetGroup(Ref<ToggleGroup> newGroup);

  void TakeClick() override { SetOn(!isOn); }

  void Enabled() override;
  void Disabled() override;

  // For templates; code uses SetOn and SetGroup.
  bool isOn = false;
  Ref<ToggleGroup> group;

 private:
  friend class ToggleGroup;
  void SwitchOff();
};

// Toggles of which at most one is on.
class ToggleGroup : public Component {
 public:
  // Whether the one that is on can be switched off by a click.
  bool allowsNone = false;

  const std::vector<Ref<Toggle>>& Members() const { return members_; }
  Ref<Toggle> Selected() const;

 private:
  friend class Toggle;
  void Join(Ref<Toggle> toggle);
  void Leave(Ref<Toggle> toggle);

  std::vector<Ref<Toggle>> members_;
};

BOOST_DESCRIBE_STRUCT(Toggle, (Control), (changed, mark, isOn, group))
BOOST_DESCRIBE_STRUCT(ToggleGroup, (), (allowsNone))

}  // namespace engine
