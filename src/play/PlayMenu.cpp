#include "play/PlayMenu.h"

#include "play/PlayExitPopup.h"
#include "puzzle/control/PuzzleCtrlInterface.h"

void PlayMenu::OnClickMenu() {
  if (!board->IsTouchBlocker()) SoundMenu::OnClickMenu();
}

Routine PlayMenu::OnClickExit() {
  OnCloseFloatingButtons();
  if (co_await Asked(PlayExitQuestion{}, Turn::Queued) == PlayExitAnswer::Leaves) onLeave();
}
