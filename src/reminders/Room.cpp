/*
 * Has `SameAlarm::Start` run as this room's step for the player.
 */
#include "foundation/Room.h"

#include "reminders/SameAlarm.h"

namespace rooms {
extern const Room reminders{.player = {SameAlarm::Start}};
}
