#include "play/PlayMenu.h"

#include "play/popups/PlayExitPopup.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "rewards/CollectionSystem.h"
#include "ui/screens/PressSound.h"
#include "ui/screens/SceneUIManager.h"

int GetCollectEventCount(const PuzzleCtrl& board) {
  enum { Monday = 1, Tuesday = 2, Thursday = 4, Saturday = 6 };
  const int day = CollectionSystem::GetDayOfWeek();
  const bool counts = day == Monday || day == Tuesday || day == Thursday || day == Saturday;
  return counts && CollectionSystem::IsTutorialComplete() ? board.collectMissionCount : 0;
}

void PlayMenu::Withdraw() {
  Fold();
  SceneUIManager::Instance()->RequestPopUI(PlayExitQuestion{}.screen);
}

void PlayMenu::OnClickMenu() { board->IsTouchBlocker() ? PressSound::Omit() : SoundMenu::OnClickMenu(); }

Routine PlayMenu::OnClickExit() {
  OnCloseFloatingButtons();
  if (co_await Asked(PlayExitQuestion{.collectCount = GetCollectEventCount(*board)}, Turn::Queued) ==
      PlayExitAnswer::Leaves)
    onLeave();
}
