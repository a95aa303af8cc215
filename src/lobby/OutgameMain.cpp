/*
 * Opening clears the loading indicator, unlocks boosters already passed and starts the music
 * before the lobby gets its parameters. The back button closes the floating menu if it is open,
 * and leaving the game takes an explicit answer to a question.
 */
#include "lobby/OutgameMain.h"

#include "lobby/LobbyMain.h"
#include "session/CommonTwoButtonPopup.h"
#include "session/DelayedQuitHelper.h"
#include "session/Music.h"
#include "session/SceneLoading.h"
#include "session/SoundMenu.h"
#include "ui/screens/PressSound.h"

void OutgameMain::OnOpen(const OutgameEnterParams& params) {
  SceneLoading::HideIndicator();
  UnlockPassedBoosters();
  Music::Play("main");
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
  // Only the second button quits; another answer changes nothing here.
  const auto answered = [](TwoButtonAnswer answer) {
    if (answer == TwoButtonAnswer::Second) DelayedQuitHelper::QuitApplication(true);
  };
  Ask(question, answered, Turn::Queued);
}
