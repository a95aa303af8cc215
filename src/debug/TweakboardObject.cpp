/*
 * Keeps the panel's tabs, each a toggle button paired with a content object, both made from
 * templates. The toggles share one group, and a toggle's change callback switches its content on
 * or off. Opening the panel, or removing views while it is open, turns on the first tab if none is
 * on.
 */
#include "debug/TweakboardObject.h"

#include <algorithm>

#include "engine/controls/TextInput.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "platform/Profile.h"

// Content that nobody has looked at yet costs nothing: what is inactive runs no hook.
void TweakboardObject::AddTweakboardView(const TweakboardView& view) {
  const Ref<SceneObject> button = engine::Templates::Make("TweakboardTabView", &toggleGroup->Object());
  const Ref<SceneObject> content = engine::Templates::Make(view.templateName, viewParent, false);
  button->GetBelow<engine::Text>(true).at(0)->SetText(view.title);
  const Ref<engine::Toggle> toggle = button->Get<engine::Toggle>();
  toggle->SetGroup(toggleGroup);
  // The callback holds its own reference to the content and tests it, since the content may be
  // gone by the time the toggle changes.
  toggle->changed.Add([content](bool isOn) {
    if (content) content->SetActive(isOn);
  });
  tabs_.push_back({view.removeKey, button, content});
}

void TweakboardObject::RemoveTweakboardView(const std::string& removeKey) {
  // Several tabs may share a key and then go together; an unknown key removes nothing.
  std::erase_if(tabs_, [&](const Tab& tab) {
    if (tab.removeKey != removeKey) return false;
    World::Current().Destroy(*tab.button);
    if (tab.content) World::Current().Destroy(*tab.content);
    return true;
  });
  // The tab that was on may be among those removed. A closed panel can wait, since Open chooses
  // too.
  if (IsOpen()) ChooseFirstTab();
}

void TweakboardObject::ChooseFirstTab() {
  const auto isOn = [](const Tab& tab) { return tab.button->Get<engine::Toggle>()->IsOn(); };
  if (!tabs_.empty() && std::ranges::none_of(tabs_, isOn)) tabs_.front().button->Get<engine::Toggle>()->SetOn(true);
}

// The fingers that held it open press nothing behind it.
void TweakboardObject::Open() {
  if (IsOpen() || !Profile::IsEnableCheat()) return;
  engine::Input& input = engine::Input::Current();
  for (const engine::Touch& touch : input.Touches()) input.TouchCancel(touch.id);
  if (const Ref<engine::TextInput> field = engine::TextInput::InUse()) field->EndEditing();
  panel->SetActive(true);
  ChooseFirstTab();
}

void TweakboardObject::Close() { panel->SetActive(false); }
