/*
 * Registers component classes with the engine under string names. Each name is spelled like its
 * class, and RegisterOutgame does nothing besides.
 */
#include "outgame/OutgameClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "outgame/BannerGroup.h"
#include "outgame/CoinInfo.h"
#include "outgame/CountdownText.h"
#include "outgame/EventSign.h"
#include "outgame/GNBNodeRewardTarget.h"
#include "outgame/HeartInfo.h"
#include "outgame/OutgameMain.h"
#include "outgame/OutgameTutorialManager.h"
#include "outgame/RewardAnimationItemHandler.h"
#include "outgame/RewardAnimationV2.h"
#include "outgame/TopMenu.h"
#include "ranking/PlaceText.h"
#include "ranking/RankedList.h"
#include "ui/screens/FoldingMenu.h"
#include "ui/screens/TSNToggle.h"
#include "ui/widgets/TableView.h"

using engine::Register;

// The names are plain strings that the compiler does not compare with the classes: renaming a
// class alone leaves its old name registered here. The text and rows of the ranking are on the
// list too, although their headers lie in another folder.
void RegisterOutgame() {
  Register<OutgamePageBase>("OutgamePageBase");
  Register<OutgameMain>("OutgameMain");
  Register<OutgameTutorialManager>("OutgameTutorialManager");
  Register<RewardAnimationV2>("RewardAnimationV2");
  Register<RewardAnimationItemHandler>("RewardAnimationItemHandler");
  Register<BannerGroup>("BannerGroup");
  Register<EventSign>("EventSign");
  Register<GNBNodeRewardTarget>("GNBNodeRewardTarget");
  Register<PlaceText>("PlaceText");
  Register<RankedRow>("RankedRow");
  Register<RankedList>("RankedList");
  Register<TopMenu>("TopMenu");
  Register<HeartInfo>("HeartInfo");
  Register<CoinInfo>("CoinInfo");
}
