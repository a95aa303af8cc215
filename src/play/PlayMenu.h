#pragma once

#include "session/SoundMenu.h"

class PuzzleCtrl;

// How much the level has brought to the weekday's mission, on days that count what is collected on the way.
int GetCollectEventCount(const PuzzleCtrl& board);

// The play screen's menu, which also leads out of the level.
class PlayMenu : public SoundMenu {
 public:
  // The player gives the level up.
  Event<> onLeave;

  // The level is over: the menu folds, and the question whether to leave goes unanswered.
  void Withdraw();

  // Not while the board is busy.
  void OnClickMenu() override;
  Routine OnClickExit();

 private:
  Ref<PuzzleCtrl> board;
  BOOST_DESCRIBE_CLASS(PlayMenu, (SoundMenu), (onLeave, OnClickMenu, OnClickExit), (), (board))
};
