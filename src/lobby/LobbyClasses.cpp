/*
 * Makes the lobby's component classes known to the engine, each under a string that equals its
 * class name, in one call of RegisterLobby. The strings are plain text that no compiler checks
 * against the class: whoever renames a class must look at its string too.
 */
#include "lobby/LobbyClasses.h"

#include "album/screens/CollectionAnimationHandler.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "events/stars/StarChestBanner.h"
#include "lobby/DataSyncBanner.h"
#include "lobby/EventsListItem.h"
#include "lobby/EventsMain.h"
#include "lobby/LobbyFriends.h"
#include "lobby/LobbyMain.h"
#include "lobby/MetaRewardBanner.h"
#include "lobby/PackageBanner.h"
#include "lobby/UpdateNoticePopup.h"
#include "outgame/CountdownText.h"
#include "piggybank/screens/PiggyBankBanner.h"
#include "rating/RatePopups.h"
#include "ui/widgets/AnimationHelpers.h"
#include "ui/widgets/ColorContainer.h"

using engine::Register;

// Not all of these belong to this folder: the star chest, the piggy bank and the rating popups are
// declared elsewhere and join here.
void RegisterLobby() {
  Register<LobbyFriends>("LobbyFriends");
  Register<LobbyMain>("LobbyMain");
  Register<EventsMain>("EventsMain");
  Register<EventsListItem>("EventsListItem");
  Register<StarChestBanner>("StarChestBanner");
  Register<HavingFunPopup>("HavingFunPopup");
  Register<RatePopup>("RatePopup");
  Register<FeedbackPopup>("FeedbackPopup");
  Register<UpdateNoticePopup>("UpdateNoticePopup");
  Register<PiggyBankBanner>("PiggyBankBanner");
  Register<PackageBanner>("PackageBanner");
  Register<MetaRewardBanner>("MetaRewardBanner");
  Register<DataSyncBanner>("DataSyncBanner");
}
