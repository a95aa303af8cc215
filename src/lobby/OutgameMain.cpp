#include "lobby/OutgameMain.h"

#include "engine/device/LifeCycle.h"
#include "lobby/LobbyMain.h"
#include "session/CommonTwoButtonPopup.h"
#include "session/Director.h"
#include "session/SceneLoading.h"
#include "session/SoundMenu.h"
#include "ui/screens/PressSound.h"

void OutgameMain::OnOpen(const OutgameEnterParams& params) {
  SceneLoading::HideIndicator();
  UnlockPassedBoosters();
  Director::bgmName = "main";
  Director::BGMSetting(true);
  lobby->OnEnter(params);
}

void OutgameMain::OnBackButton(bool&) {
  if (menu->IsOpen()) {
    const PressSound sound;
    menu->OnCloseFloatingButtons();
  }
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
