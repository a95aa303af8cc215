/*
 * Asks a player in a level whether to go on or leave, with the losses in view. Each button closes
 * the popup with its own answer, and acting on it is left to whoever asked.
 */
#pragma once

#include "play/popups/LoseList.h"
#include "session/LeagueLayout.h"
#include "ui/screens/Question.h"

namespace engine {
class Text;
}

enum class PlayExitAnswer : int { GoesOn, Leaves };

// Asks whether to leave a level.
struct PlayExitQuestion {
  using Answer = PlayExitAnswer;
  // Chosen anew whenever a question is made, not once for the program.
  const char* screen = InLeague("PlayExitChampsPopup", "PlayExitPopup");
  AtStake atStake;
};

class PlayExitPopup : public Screen<PlayExitQuestion> {
 public:
  void OnClickResume() { Close(PlayExitAnswer::GoesOn); }
  void OnClickClose() { Close(PlayExitAnswer::Leaves); }

 private:
  void OnOpen(const PlayExitQuestion& question) override;

  Ref<engine::Text> message;
  Ref<LoseList> loseIcons;
  BOOST_DESCRIBE_CLASS(PlayExitPopup, (UIBase), (OnClickResume, OnClickClose), (), (message, loseIcons))
};
