/*
 * Gathers the lobby's classes into one room that the rest of the program can pick up. It holds a
 * function that registers them by name, and LateDeliveries::Start as the step listed for the
 * player.
 */
#include "foundation/Room.h"

#include "album/screens/CollectionAnimationHandler.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "lobby/DataSyncBanner.h"
#include "lobby/EventToCome.h"
#include "lobby/EventsListItem.h"
#include "lobby/EventsMain.h"
#include "lobby/LateDeliveries.h"
#include "lobby/LobbyFriends.h"
#include "lobby/LobbyMain.h"
#include "lobby/MetaRewardBanner.h"
#include "lobby/PackageBanner.h"
#include "lobby/UpdateNoticePopup.h"
#include "outgame/CountdownText.h"
#include "ui/widgets/AnimationHelpers.h"
#include "ui/widgets/ColorContainer.h"

using engine::Register;

// Each class goes by its own C++ name, so renaming one means changing its string too, along with
// whatever refers to it by that string.
static void Classes() {
  Register<LobbyFriends>("LobbyFriends");
  Register<LobbyMain>("LobbyMain");
  Register<EventsMain>("EventsMain");
  Register<EventsListItem>("EventsListItem");
  Register<EventToCome>("EventToCome");
  Register<UpdateNoticePopup>("UpdateNoticePopup");
  Register<PackageBanner>("PackageBanner");
  Register<MetaRewardBanner>("MetaRewardBanner");
  Register<DataSyncBanner>("DataSyncBanner");
}

namespace rooms {
// A const at namespace scope is private to its source file unless declared extern, so without the
// word other files could not link to it. Only the address of Classes is stored; nothing is
// registered until it is called.
extern const Room lobby{.classes = Classes, .player = {LateDeliveries::Start}};
}
