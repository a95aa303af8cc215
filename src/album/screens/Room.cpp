/*
 * Registers the album's page, popups and parts by name, and offers that step to the game as a
 * room.
 */
#include "foundation/Room.h"

#include "album/screens/CollectionAnimationHandler.h"
#include "album/screens/CollectionItemHandler.h"
#include "album/screens/CollectionMain.h"
#include "album/screens/CollectionOpenPopup.h"
#include "album/screens/CollectionPiecePopup.h"
#include "album/screens/CollectionPopup.h"
#include "album/screens/CollectionRewardPopup.h"
#include "album/screens/FriendPresents.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "rewards/RewardItemHandler.h"

using engine::Register;

static void Classes() {
  Register<CollectionMain>("CollectionMain");
  Register<CollectionItemHandler>("CollectionItemHandler");
  Register<CollectionAnimationHandler>("CollectionAnimationHandler");
  Register<FriendPresents>("FriendPresents");
  // The names of the four popups equal the screen strings in AlbumQuestions.h; change both
  // together.
  Register<CollectionOpenPopup>("CollectionOpenPopup");
  Register<CollectionPiecePopup>("CollectionPiecePopup");
  Register<CollectionPopup>("CollectionPopup");
  Register<CollectionRewardPopup>("CollectionRewardPopup");
}

namespace rooms {
// Without extern, a constant at namespace scope would be visible in this source file alone.
extern const Room albumScreens{.classes = Classes};
}
