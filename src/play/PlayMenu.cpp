#include "play/PlayMenu.h"

#include "play/PlayExitPopup.h"
#include "puzzle/control/PuzzleCtrlInterface.h"
#include "ui/screens/PressSound.h"

void PlayMenu::OnClickMenu() { board->IsTouchBlocker() ? PressSound::Omit() : SoundMenu::OnClickMenu(); }

Routine PlayMenu::OnClickExit() {
  OnCloseFloatingButtons();
  if (co_await Asked(PlayExitQuestion{}, Turn::Queued) == PlayExitAnswer::Leaves) onLeave();
}
