/*
 * Ties the classes of the album, the lucky spin, the chests, the calendar and the daily mission to
 * the names by which templates ask for them. It is one flat run of registrations that keeps no
 * state of its own. Parts of screens, such as DailyCalendarItem, are registered just like whole
 * popups.
 */
#include "presents/PresentClasses.h"

#include "album/screens/CollectionAnimationHandler.h"
#include "album/screens/CollectionItemHandler.h"
#include "album/screens/CollectionMain.h"
#include "album/screens/CollectionOpenPopup.h"
#include "album/screens/CollectionPiecePopup.h"
#include "album/screens/CollectionPopup.h"
#include "album/screens/CollectionRewardPopup.h"
#include "album/screens/FriendPresents.h"
#include "calendar/DailyCalendarItem.h"
#include "calendar/LumisCalendarPopup.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "events/weekday/DailyMissionPopup.h"
#include "presents/ChestNoticePopup.h"
#include "presents/ChestOpenPopup.h"
#include "rewards/RewardItemHandler.h"
#include "spare/screens/LuckySpinNoticePopup.h"
#include "spare/screens/LuckySpinPopup.h"

using engine::Register;

void RegisterPresentScreens() {
  // Here each string repeats the name of its class, but nothing in these calls compares the two.
  // Whoever renames a class has to look after the string as well.
  Register<CollectionMain>("CollectionMain");
  Register<CollectionItemHandler>("CollectionItemHandler");
  Register<CollectionAnimationHandler>("CollectionAnimationHandler");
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
