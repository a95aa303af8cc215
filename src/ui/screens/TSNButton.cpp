/*
 * Passes a tap on to the click handlers once the blockers have allowed it and been told of it.
 */
#include "ui/screens/TSNButton.h"

#include "ui/screens/PressSound.h"
#include "ui/screens/SelectableBlocker.h"

void TSNButton::TakeClick() {
  SelectableBlockerManager& blockers = SelectableBlockerManager::Instance();
  const std::string& name = Object().name;
  if (!blockers.IsAllowSelectable(name)) return;
  blockers.OnClicked(name);
  const PressSound sound;
  click();
}
