/*
 * Shows the list in loseIcons as soon as the exit question opens.
 */
#include "play/PlayExitPopup.h"

void PlayExitPopup::OnOpen(const PlayExitQuestion&) { loseIcons->Show(); }
