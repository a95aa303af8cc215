/*
 * Registers the components of the present screens with the engine: collection, lucky spin, chests,
 * calendar and daily mission. It only enters classes under their names and creates no screen
 * itself.
 */
#include "rewards/screens/PresentClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "rewards/RewardItemHandler.h"
#include "rewards/screens/ChestNoticePopup.h"
#include "rewards/screens/ChestOpenPopup.h"
#include "rewards/screens/CollectionAnimationHandler.h"
#include "rewards/screens/CollectionItemHandler.h"
#include "rewards/screens/CollectionMain.h"
#include "rewards/screens/CollectionOpenPopup.h"
#include "rewards/screens/CollectionPiecePopup.h"
#include "rewards/screens/CollectionPopup.h"
#include "rewards/screens/CollectionRewardPopup.h"
#include "rewards/screens/DailyCalendarItem.h"
#include "rewards/screens/DailyMissionPopup.h"
#include "rewards/screens/FriendPresents.h"
#include "rewards/screens/LuckySpinNoticePopup.h"
#include "rewards/screens/LuckySpinPopup.h"
#include "rewards/screens/LumisCalendarPopup.h"

using engine::Register;

// A new class needs its header above and a line here, with the string spelled like the type; the
// compiler does not compare the two.
void RegisterPresentScreens() {
  Register<CollectionMain>("CollectionMain");
  Register<CollectionItemHandler>("CollectionItemHandler");
  Register<CollectionAnimationHandler>("CollectionAnimationHandler");
  // Its row is made of RewardItemHandler views, a class that is not registered here but in
  // RegisterRewards and in the rewards room.
  Register<FriendPresents>("FriendPresents");
  Register<CollectionOpenPopup>("CollectionOpenPopup");
  Register<CollectionPiecePopup>("CollectionPiecePopup");
  Register<CollectionPopup>("CollectionPopup");
  Register<CollectionRewardPopup>("CollectionRewardPopup");
  Register<LuckySpinNoticePopup>("LuckySpinNoticePopup");
  Register<LuckySpinPopup>("LuckySpinPopup");
  Register<ChestOpenPopup>("ChestOpenPopup");
  Register<ChestNoticePopup>("ChestNoticePopup");
  Register<LumisCalendarPopup>("LumisCalendarPopup");
  Register<DailyCalendarItem>("DailyCalendarItem");
  Register<DailyMissionPopup>("DailyMissionPopup");
}
