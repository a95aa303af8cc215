#include "play/popups/PlayExitPopup.h"

void PlayExitPopup::OnOpen(const PlayExitQuestion&) { loseIcons->Show(); }
