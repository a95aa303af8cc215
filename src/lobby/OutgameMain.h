#pragma once

#include "play/OutgameEnterParams.h"
#include "ui/screens/Question.h"

class LobbyMain;
namespace engine {
class Animator;
}

// The screen between levels. It stands at the bottom of its scene, holds the lobby, and owns what surrounds it: the
// menu that folds out at the right, and the question before the game ends.
class OutgameMain : public Screen<OutgameEnterParams> {
 public:
  void OnBackButton(bool& offPrevUI) override;

  void OnClickMenu();
  void OnCloseFloatingButtons();
  void OnClickBgm();
  void OnClickSfx();

 private:
  void OnOpen(const OutgameEnterParams& params) override;
  void OnMenuOpened() { isShowMenu_ = true; }
  void OnMenuClosed();

  bool isShowMenu_ = false;  // the menu is fully open

  Ref<LobbyMain> lobby;
  Ref<engine::Animator> floatingMenu;
  Ref<SceneObject> bgmCheck, sfxCheck;

  BOOST_DESCRIBE_CLASS(OutgameMain, (UIBase), (OnClickMenu, OnCloseFloatingButtons, OnClickBgm, OnClickSfx), (),
                       (lobby, floatingMenu, bgmCheck, sfxCheck, OnMenuOpened, OnMenuClosed))
};
