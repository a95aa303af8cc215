/*
 * Offers the rewards' component classes as a Room.
 */
#include "foundation/Room.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "rewards/RewardCoinItemHandler.h"
#include "rewards/RewardItemHandler.h"

using engine::Register;

static void Classes() {
  Register<RewardItemHandler>("RewardItemHandler");
  Register<RewardCoinItemHandler>("RewardCoinItemHandler");
}

namespace rooms {
// Without extern, a const at namespace scope would be visible in this source file only.
extern const Room rewards{.classes = Classes};
}
