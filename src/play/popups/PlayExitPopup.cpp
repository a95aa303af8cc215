#include "play/popups/PlayExitPopup.h"

void PlayExitPopup::OnOpen(const PlayExitQuestion& question) { loseIcons->Show(question.atStake); }
