#include "lobby/OutgameMain.h"

#include "engine/device/LifeCycle.h"
#include "engine/ui/Animator.h"
#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "lobby/LobbyMain.h"
#include "play/IngameMain.h"
#include "puzzle/level/Root.h"
#include "session/CommonTwoButtonPopup.h"
#include "session/Director.h"
#include "session/SceneLoading.h"

void OutgameMain::OnOpen(const OutgameEnterParams& params) {
  SceneLoading::HideIndicator();
  IngameMain::UnlockPassedBoosters();
  OnMenuClosed();
  const Data::OptionsRecord& options = Root::Data().options.record();
  bgmCheck->SetActive(!options.bgm);
  sfxCheck->SetActive(!options.sfx);
  Director::bgmName = "main";
  Director::BGMSetting(true);
  lobby->OnEnter(params);
}

void OutgameMain::OnBackButton(bool&) {
  if (isShowMenu_) OnCloseFloatingButtons();
  const TwoButtonQuestion question{.title = "Quit Game?",
                                   .message = "Do you really want to\nquit the game?",
                                   .first = "Continue Playing",
                                   .second = "Quit"};
  const auto answered = [](TwoButtonAnswer answer) {
    // Nobody is asked twice.
    if (answer == TwoButtonAnswer::Second) engine::LifeCycle::Current().Terminate();
  };
  Ask(question, answered, Turn::Queued);
}

// ---- the menu ----

void OutgameMain::OnClickMenu() try {
  if (isShowMenu_) return;
  ZDSoundHelper::Play("button_click");
  floatingMenu->Play("open");
}
FAILS_WITH()

void OutgameMain::OnCloseFloatingButtons() try {
  ZDSoundHelper::Play("button_click");
  if (isShowMenu_) floatingMenu->Play("close");
}
FAILS_WITH()

void OutgameMain::OnMenuClosed() {
  isShowMenu_ = false;
  floatingMenu->Play("folded");
}

void OutgameMain::OnClickBgm() try { bgmCheck->SetActive(!Director::SwitchBGM()); }
FAILS_WITH()

void OutgameMain::OnClickSfx() try { sfxCheck->SetActive(!Director::SwitchSFX()); }
FAILS_WITH()
