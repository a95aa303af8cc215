/*
 * Turns the manager's current cheats into buttons whenever the view is enabled, and destroys them
 * when it is disabled. A change in the manager's list rebuilds them all while the view is active.
 */
#include "debug/CheatView.h"

#include "debug/CheatManager.h"
#include "debug/TweakboardElements.h"
#include "debug/TweakboardManager.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "ui/screens/UIBase.h"

void CheatView::Created() { CheatManager::Instance().changed.Add(Ref(this), &CheatView::Refresh); }

void CheatView::Enabled() {
  const Ref<Component> screen = isOfScreen ? Object().GetAround<UIBase>() : nullptr;
  for (const auto& info : CheatManager::Instance().GetCheatInfos()) {
    if (isOfScreen && !(info->caller == screen)) continue;
    const Ref<SceneObject> button = engine::Templates::Make("CheatButton", cheatParent);
    button->GetBelow<engine::Text>().at(0)->SetText(info->buttonName);
    // The button shares ownership of the info, which therefore outlives its removal from the
    // manager; hence the check at the click.
    button->Get<TweakboardButton>()->click.Add([info] {
      if (!info->IsCurrent()) return;
      // What happens on a screen is to be seen.
      if (info->HasCaller() && TweakboardManager::Instance().IsActive())
        TweakboardManager::Instance().CloseTweakboard();
      info->call();
    });
  }
}

void CheatView::Disabled() {
  // Walks a copy, as destroying a button may change the list of children.
  for (SceneObject* button : std::vector(cheatParent->Children())) World::Current().Destroy(*button);
}

// A screen has come or gone while the buttons are looked at.
void CheatView::Refresh() {
  if (!IsActive()) return;
  Disabled();
  Enabled();
}
