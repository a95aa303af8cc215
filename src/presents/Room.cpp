/*
 * Plugs the presents into the game's start: their popups, what runs before login, what needs the
 * player, and the loading of gifts after login.
 */
#include "foundation/Room.h"

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "presents/ChestNoticePopup.h"
#include "presents/ChestOpenPopup.h"
#include "presents/LetterPopup.h"
#include "presents/Letters.h"
#include "presents/MessageCenter.h"
#include "presents/RewardBadges.h"
#include "presents/StudioGifts.h"
#include "rewards/RewardItemHandler.h"

using engine::Register;

static void Classes() {
  Register<ChestOpenPopup>("ChestOpenPopup");
  Register<ChestNoticePopup>("ChestNoticePopup");
  // The same string stands in LetterQuestion::screen; change both together.
  Register<LetterPopup>("LetterPopup");
}

namespace rooms {
// A const at namespace scope is private to its source file unless it is declared extern.
extern const Room presents{.classes = Classes,
                           .beforeLogin = {StudioGifts::Start, MessageCenter::Start},
                           .player = {RewardBadges::CheckBadges, Letters::Start},
                           .afterLogin = {[] { StudioGifts::Load().Forget(); }}};
}  // namespace rooms
