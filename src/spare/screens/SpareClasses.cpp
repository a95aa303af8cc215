/*
 * Ties class names to C++ types, so that templates which hold only a name can be given the right
 * component. It first lets the popup library and the team part register their own classes, then
 * adds the pages, popups and widgets one by one.
 */
#include "spare/screens/SpareClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "outgame/CountdownText.h"
#include "rewards/RewardItemHandler.h"
#include "spare/pages/OverlayManager.h"
#include "spare/pages/PageManager.h"
#include "spare/popups/PopupLibrary.h"
#include "spare/screens/HallOfFamePopup.h"
#include "spare/screens/LeaderboardMain.h"
#include "spare/screens/LuckySpinNoticePopup.h"
#include "spare/screens/LuckySpinPopup.h"
#include "spare/screens/MigrationAlertPopup.h"
#include "spare/screens/MinMaxSafeArea.h"
#include "spare/screens/StarRushParts.h"
#include "spare/screens/UpdateLeadPopup.h"
#include "spare/team/SpareTeamClasses.h"
#include "ui/widgets/TableView.h"

void RegisterSpare() {
  RegisterPopupLibrary();
  RegisterSpareTeam();
  // The string is the key and is independent of the C++ name: renaming a type is harmless, while
  // changing the string breaks whatever still uses it. UpdateLeadPopup and StarRushAlertPopup, for
  // example, repeat the screen name in their questions.
  engine::Register<PageParent>("PageParent");
  engine::Register<OverlayParent>("OverlayParent");
  engine::Register<UpdateLeadPopup>("UpdateLeadPopup");
  engine::Register<MigrationAlertPopup>("MigrationAlertPopup");
  engine::Register<HallOfFameRow>("HallOfFameRow");
  engine::Register<HallOfFamePopup>("HallOfFamePopup");
  engine::Register<LeaderboardMain>("LeaderboardMain");
  engine::Register<LuckySpinNoticePopup>("LuckySpinNoticePopup");
  engine::Register<LuckySpinPopup>("LuckySpinPopup");
  engine::Register<MinMaxSafeArea>("MinMaxSafeArea");
  engine::Register<RushButton>("RushButton");
  engine::Register<RushGainRewardPopupCore>("RushGainRewardPopupCore");
  engine::Register<StarRushAlertPopup>("StarRushAlertPopup");
}
