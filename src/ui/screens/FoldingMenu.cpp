/*
 * Starts the menu's clips and lets their ends, not the presses, flip isOpen_, so a press during a
 * motion still meets the state from before it.
 */
#include "ui/screens/FoldingMenu.h"

#include "engine/ui/Animator.h"
#include "ui/screens/PressSound.h"

bool FoldingMenu::IsInSight() const {
  const std::string& clip = Get<engine::Animator>()->Current();
  return clip == "open" || clip == "close";
}

void FoldingMenu::OnClickMenu() { isOpen_ ? PressSound::Omit() : void(Get<engine::Animator>()->Play("open")); }

void FoldingMenu::OnCloseFloatingButtons() {
  if (isOpen_) Get<engine::Animator>()->Play("close");
}

// During "open" isOpen_ is still false, so the menu jumps to "folded".
void FoldingMenu::Fold() { Get<engine::Animator>()->Play(isOpen_ ? "close" : "folded"); }

void FoldingMenu::OnMenuClosed() {
  isOpen_ = false;
  Get<engine::Animator>()->Play("folded");
}
