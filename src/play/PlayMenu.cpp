#include "play/PlayMenu.h"

#include "play/popups/PlayExitPopup.h"
#include "puzzle/control/PuzzleCtrlInterface.h"
#include "ui/screens/PressSound.h"
#include "ui/screens/SceneUIManager.h"

void PlayMenu::Withdraw() {
  Fold();
  SceneUIManager::Instance()->RequestPopUI(PlayExitQuestion{}.screen);
}

void PlayMenu::OnClickMenu() { board->IsTouchBlocker() ? PressSound::Omit() : SoundMenu::OnClickMenu(); }

Routine PlayMenu::OnClickExit() {
  OnCloseFloatingButtons();
  if (co_await Asked(PlayExitQuestion{}, Turn::Queued) == PlayExitAnswer::Leaves) onLeave();
}
