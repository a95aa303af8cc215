/*
 * Words the warning by whether a life is at stake, and lists the other losses.
 */
#include "play/popups/PlayExitPopup.h"

#include "engine/draw/Text.h"

void PlayExitPopup::OnOpen(const PlayExitQuestion& question) {
  message->SetText(question.atStake.costsLife ? "Leaving now costs a life." : "The level will wait for you.");
  loseIcons->Show(question.atStake);
}
