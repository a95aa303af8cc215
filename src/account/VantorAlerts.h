#pragma once

#include "foundation/Host.h"

namespace vantor {

// What the player is told before the game ends for good. Each ends with the press of its one button.
Task<> ShowLoginBanAlert();
Task<> ShowAccountDeletedAlert();

}  // namespace vantor
