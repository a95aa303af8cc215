#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "engine/controls/Control.h"
#include "foundation/Host.h"

class TSNToggleGroup;

enum class ToggleTransition : int { None, Fade };
BOOST_DESCRIBE_ENUM(ToggleTransition, None, Fade)

// The game's own on/off control: it shows its state with two sets of pictures and asks the blockers before each tap.
class TSNToggle : public engine::Control {
 public:
  Event<bool> onValueChanged;
  Event<Ref<TSNToggle>> onToggleChanged;
  Event<> onToggleOn;

  ToggleTransition toggleTransition = ToggleTransition::Fade;
  std::vector<Ref<SceneObject>> activateGraphics, inactivateGraphics;
  Ref<SceneObject> activateCanvasGroup, inactivateCanvasGroup;

  bool IsOn() const { return isOn; }
  void Set(bool value, bool sendCallback = true);
  void SetIsOnWithoutNotify(bool value) { Set(value, false); }
  void SetGroup(Ref<TSNToggleGroup> newGroup);

  void TakeClick() override;
  void Enabled() override;
  void Disabled() override;

  // For templates; code uses Set and SetGroup.
  bool isOn = false;
  Ref<TSNToggleGroup> group;

 private:
  void PlayEffect(bool instant);
  BOOST_DESCRIBE_CLASS(TSNToggle, (engine::Control),
                       (onValueChanged, onToggleChanged, onToggleOn, toggleTransition, activateGraphics,
                        inactivateGraphics, activateCanvasGroup, inactivateCanvasGroup, isOn, group),
                       (), ())
};

// Toggles of which one is on, or none where that is allowed.
class TSNToggleGroup : public Component {
 public:
  bool allowSwitchOff = false;
  // Whether any is on, after one was switched on.
  Event<bool> onToggleGroupChanged;
  // Every change of a member's value.
  Event<bool> onToggleGroupToggleChanged;

  bool AnyTogglesOn() const;
  std::vector<Ref<TSNToggle>> ActiveToggles() const;
  Ref<TSNToggle> SelectedToggle() const { return selectedToggle_; }
  void SetAllTogglesOff();

 private:
  friend class TSNToggle;
  struct Member {
    Ref<TSNToggle> toggle;
    int listener;
  };
  void RegisterToggle(Ref<TSNToggle> toggle);
  void UnregisterToggle(Ref<TSNToggle> toggle);
  void NotifyToggleOn(Ref<TSNToggle> toggle);

  std::vector<Member> members_;
  Ref<TSNToggle> selectedToggle_;
  BOOST_DESCRIBE_CLASS(TSNToggleGroup, (), (allowSwitchOff), (), ())
};
