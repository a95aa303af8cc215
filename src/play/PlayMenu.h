#pragma once

#include "session/SoundMenu.h"

class PuzzleCtrl;

// The play screen's menu, which also leads out of the level.
class PlayMenu : public SoundMenu {
 public:
  // The player looks for the way out.
  Event<> onLeave;

  // Not while the board is busy.
  void OnClickMenu() override;
  void OnClickExit();

 private:
  Ref<PuzzleCtrl> board;
  BOOST_DESCRIBE_CLASS(PlayMenu, (SoundMenu), (onLeave, OnClickMenu, OnClickExit), (), (board))
};
