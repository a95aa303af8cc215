/*
 * Gathers the registration of a set of component classes in one function and offers it as the
 * outgame room. Nothing is registered until someone calls the function through the room.
 */
#include "foundation/Room.h"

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
#include "outgame/OutgamePageBase.h"
#include "outgame/OutgameTutorialManager.h"
#include "outgame/RewardAnimationItemHandler.h"
#include "outgame/RewardAnimationV2.h"
#include "outgame/TimerTextUpdater.h"
#include "outgame/TopMenu.h"
#include "ui/screens/FoldingMenu.h"
#include "ui/screens/TSNToggle.h"

using engine::Register;

static void Classes() {
  // The names are plain strings, so renaming a class in C++ leaves its registered name as it was.
  Register<CountdownText>("CountdownText");
  Register<TimerTextUpdater>("TimerTextUpdater");
  // All virtual methods that this base declares have bodies, so a page without behaviour of its
  // own needs no subclass.
  Register<OutgamePageBase>("OutgamePageBase");
  Register<OutgameMain>("OutgameMain");
  Register<OutgameTutorialManager>("OutgameTutorialManager");
  Register<RewardAnimationV2>("RewardAnimationV2");
  Register<RewardAnimationItemHandler>("RewardAnimationItemHandler");
  Register<BannerGroup>("BannerGroup");
  Register<EventSign>("EventSign");
  Register<GNBNodeRewardTarget>("GNBNodeRewardTarget");
  Register<TopMenu>("TopMenu");
  Register<HeartInfo>("HeartInfo");
  Register<CoinInfo>("CoinInfo");
}

namespace rooms {
// Without extern, a const at namespace scope would be visible in this file only.
extern const Room outgame{.classes = Classes};
}
