/*
 * Switches toggles on and off and lets a newly chosen one push out the one that was on before. A
 * toggle joins its group when it is enabled and leaves it when it is disabled, so Selected looks
 * only at those in use.
 */
#include "engine/controls/Toggle.h"

#include <algorithm>

namespace engine {

void Toggle::Enabled() {
  Control::Enabled();
  if (group) group->Join(this);
  if (mark) mark->SetActive(isOn);
}

void Toggle::Disabled() {
  if (group) group->Leave(this);
  Control::Disabled();
}

void Toggle::SetGroup(Ref<ToggleGroup> newGroup) {
  if (group) group->Leave(this);
  group = newGroup;
  if (group && IsActive()) group->Join(this);
}

void Toggle::SetOn(bool on) {
  if (on == isOn) return;
  // Asked before isOn changes: afterwards the search could find this toggle instead of the one to
  // switch off.
  const Ref<Toggle> selected = group ? group->Selected() : nullptr;
  if (!on && group && !group->allowsNone && selected == Ref<Toggle>(this)) return;
  isOn = on;
  if (mark) mark->SetActive(on);
  if (on && selected) selected->SwitchOff();
  changed(on);
}

// Makes room for another of the group, which is on already.
void Toggle::SwitchOff() {
  isOn = false;
  if (mark) mark->SetActive(false);
  changed(false);
}

Ref<Toggle> ToggleGroup::Selected() const {
  const auto found = std::ranges::find_if(members_, [](Ref<Toggle> one) { return one && one->IsOn(); });
  return found == members_.end() ? nullptr : *found;
}

void ToggleGroup::Join(Ref<Toggle> toggle) {
  const Ref<Toggle> selected = Selected();
  if (selected == toggle) return;
  if (std::ranges::find(members_, toggle) == members_.end()) members_.push_back(toggle);
  // A newcomer that is on wins over the one found before it was added.
  if (selected && toggle->IsOn()) selected->SwitchOff();
}

void ToggleGroup::Leave(Ref<Toggle> toggle) { std::erase(members_, toggle); }

}  // namespace engine
