#pragma once

#include "play/PlayScene.h"
#include "ui/screens/Question.h"

class LobbyMain;
class SoundMenu;

// The screen between levels. It stands at the bottom of its scene, holds the lobby, and asks before the game ends.
class OutgameMain : public Screen<OutgameEnterParams> {
 public:
  void OnBackButton(bool& offPrevUI) override;

 private:
  void OnOpen(const OutgameEnterParams& params) override;

  Ref<LobbyMain> lobby;
  Ref<SoundMenu> menu;

  BOOST_DESCRIBE_CLASS(OutgameMain, (UIBase), (), (), (lobby, menu))
};
