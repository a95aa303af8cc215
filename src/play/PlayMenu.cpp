/*
 * Refuses the inherited menu while the board is busy, and folds it before onLeave tells its
 * listeners.
 */
#include "play/PlayMenu.h"

#include "puzzle/control/PuzzleCtrl.h"
#include "ui/screens/PressSound.h"

void PlayMenu::OnClickMenu() { board->IsTouchBlocker() ? PressSound::Omit() : SoundMenu::OnClickMenu(); }

void PlayMenu::OnClickExit() {
  OnCloseFloatingButtons();
  onLeave();
}
