#include "lobby/LobbyTutorials.h"

#include "lobby/LobbyMain.h"
#include "outgame/BannerBase.h"
#include "outgame/OutgameTutorialManager.h"
#include "puzzle/level/Root.h"
#include "rewards/CollectionSystem.h"
#include "rewards/Present.h"
#include "rewards/screens/CollectionTutorial.h"

namespace {

using Data::UserRecord;

struct Guide {
  const char* banner;  // the sign's object, which is also the button that answers
  bool UserRecord::*isSeen;
  bool (*isDue)();
  const char* text;
  float textPosY;
};

bool HasDailyMission() { return CollectionSystem::IsOpenEvent(Root::Data().LastLevel()); }
// An event's sign shows itself only while the event is there.
bool WhenShown() { return true; }

// In the order in which they have their turn.
const Guide guides[]{
    {"Btn_StarChestBanner", &UserRecord::isStarRewardTutorialComplete, Present::IsStarChestFull, "", 0},
    {"Btn_CollectionBanner", &UserRecord::isCollectionTutorialComplete, HasDailyMission,
     "Follow your\ndaily challenges here!", -200},
    {"Btn_EventShopBanner", &UserRecord::isEventShopTutorialComplete, WhenShown, "", 0},
    {"Btn_TreasureHuntBanner", &UserRecord::isTreasureHuntTutorialComplete, WhenShown, "", 0},
};

Ref<SceneObject> FindBanner(const LobbyMain& lobby, const std::string& name) {
  for (const Ref<BannerBase>& banner : lobby.Banners())
    if (banner->Object().name == name && banner->IsActive()) return &banner->Object();
  return {};
}

}  // namespace

void ShowLobbyTutorial(LobbyMain& lobby) {
  Data::UserData& user = Root::Data().userdata;
  for (const Guide& guide : guides) {
    if (user.record().*guide.isSeen || !guide.isDue()) continue;
    const Ref<SceneObject> banner = FindBanner(lobby, guide.banner);
    if (!banner) continue;
    const bool isShown = OutgameTutorialManager::SetTutorials(
        {.fingerTarget = banner, .allowButtonNames = {guide.banner}, .text = guide.text, .textPosY = guide.textPosY});
    if (!isShown) return;
    user.record().*guide.isSeen = true;
    user.SaveContext();
    return;
  }
  CollectionTutorial::Instance().ShowLobbySceneTutorial();
}
