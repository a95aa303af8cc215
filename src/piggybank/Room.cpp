/*
 * Puts one step into the room's `player` list: storing the current week's text.
 */
#include "foundation/Room.h"

#include "piggybank/PiggyBankEventSystem.h"

namespace rooms {
extern const Room piggybank{.player = {PiggyBankEventSystem::SetWeeksFirstRun}};
}
