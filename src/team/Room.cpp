/*
 * Hands the team controller its CustomCorlet, and the ownership of it, for the player.
 */
#include "foundation/Room.h"

#include "team/CustomCorlet.h"
#include "team/TeamDBController.h"

namespace rooms {
extern const Room team{.player = {[] { TeamDBController::Instance().Initialize(std::make_unique<CustomCorlet>()); }}};
}  // namespace rooms
