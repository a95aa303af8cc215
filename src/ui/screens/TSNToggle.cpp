/*
 * Switches toggles on and off and lets a group keep one of them lit. Taps and callers both go
 * through Set, which has the group turn the other members off through their own Set, then updates
 * the pictures and raises the events. A toggle joins its group when enabled and leaves it when
 * disabled, so a disabled one does not count in AnyTogglesOn.
 */
#include "ui/screens/TSNToggle.h"

#include <algorithm>

#include "ui/screens/SelectableBlocker.h"

void TSNToggle::Set(bool value, bool sendCallback) {
  if (isOn == value) return;
  // Written before the group is asked, because AnyTogglesOn reads it. If B comes on while A is
  // lit, A's Set(false) finds B on and stays off; if A is the only one lit and may not go out,
  // nothing is on and A is set back to true.
  isOn = value;
  if (group && IsActive() && (isOn || (!group->AnyTogglesOn() && !group->allowSwitchOff))) {
    isOn = true;
    group->NotifyToggleOn(this);
  }
  PlayEffect(toggleTransition == ToggleTransition::None);
  if (!sendCallback) return;
  onValueChanged(isOn);
  onToggleChanged(this);
  if (isOn) onToggleOn();
}

void TSNToggle::SetGroup(Ref<TSNToggleGroup> newGroup) {
  if (group) group->UnregisterToggle(this);
  // Compared before group is overwritten; setting the same group again does not turn the other
  // members off anew.
  const bool isNew = newGroup && !(newGroup == group);
  group = newGroup;
  if (group && IsActive()) {
    group->RegisterToggle(this);
    if (isNew && isOn) group->NotifyToggleOn(this);
  }
  PlayEffect(true);
}

// A toggle changes before the blockers hear of the tap.
void TSNToggle::TakeClick() {
  SelectableBlockerManager& blockers = SelectableBlockerManager::Instance();
  if (!blockers.IsAllowSelectable(Object().name)) return;
  const bool mustStayOn = isOn && group && !group->allowSwitchOff;
  if (!mustStayOn) Set(!isOn);
  blockers.OnClicked(Object().name);
}

void TSNToggle::Enabled() {
  Control::Enabled();
  if (group) group->RegisterToggle(this);
  PlayEffect(true);
}

void TSNToggle::Disabled() {
  if (group) group->UnregisterToggle(this);
  Control::Disabled();
}

void TSNToggle::PlayEffect(bool instant) {
  const auto show = [instant](const Ref<SceneObject>& picture, bool visible) {
    if (!picture) return;
    // A fade still running would go on changing the alpha set here.
    World::Current().tweens.Kill(picture);
    if (instant)
      picture->alpha = visible ? 1 : 0;
    else
      FadeTo(picture, visible ? 1 : 0, 0.1f).Unscaled();
  };
  for (const Ref<SceneObject>& picture : activateGraphics) show(picture, isOn);
  for (const Ref<SceneObject>& picture : inactivateGraphics) show(picture, !isOn);
  if (activateCanvasGroup) activateCanvasGroup->alpha = isOn ? 1 : 0;
  if (inactivateCanvasGroup) inactivateCanvasGroup->alpha = isOn ? 0 : 1;
}

// ---- the group ----

void TSNToggleGroup::RegisterToggle(Ref<TSNToggle> toggle) {
  // A second entry would relay each change of the toggle twice.
  if (std::ranges::any_of(members_, [&](const Member& one) { return one.toggle == toggle; })) return;
  const std::function<void(bool)> tell = [this](bool value) { onToggleGroupToggleChanged(value); };
  members_.push_back({toggle, toggle->onValueChanged.Add(Ref(this), tell)});
}

void TSNToggleGroup::UnregisterToggle(Ref<TSNToggle> toggle) {
  std::erase_if(members_, [&](const Member& one) {
    if (!(one.toggle == toggle)) return false;
    toggle->onValueChanged.Remove(one.listener);
    return true;
  });
}

void TSNToggleGroup::NotifyToggleOn(Ref<TSNToggle> toggle) {
  // Set raises events whose listeners may change the membership, hence the copy.
  for (const Member& one : std::vector(members_))
    if (one.toggle == toggle)
      selectedToggle_ = toggle;
    else if (one.toggle)
      one.toggle->Set(false);
  onToggleGroupChanged(AnyTogglesOn());
}

bool TSNToggleGroup::AnyTogglesOn() const { return !ActiveToggles().empty(); }

std::vector<Ref<TSNToggle>> TSNToggleGroup::ActiveToggles() const {
  std::vector<Ref<TSNToggle>> active;
  for (const Member& one : members_)
    if (one.toggle && one.toggle->IsOn()) active.push_back(one.toggle);
  return active;
}

void TSNToggleGroup::SetAllTogglesOff() {
  // Without this, Set would switch the last lit toggle back on.
  const bool before = std::exchange(allowSwitchOff, true);
  for (const Member& one : std::vector(members_))
    if (one.toggle) one.toggle->Set(false);
  allowSwitchOff = before;
}
