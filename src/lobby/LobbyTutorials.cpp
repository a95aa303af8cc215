/*
 * ShowLobbyTutorial offers ShowGuide the live events in turn and falls back to the collection's
 * tutorial when none takes the offer. ShowGuide needs three things: unseen words, an active sign
 * on the lobby's banners, and a tutorial manager that accepts them. Both set the visit's
 * hasInvited, but only ShowLobbyTutorial checks it, so a direct call of ShowGuide is not held back
 * by it.
 */
#include "lobby/LobbyTutorials.h"

#include <algorithm>

#include "album/screens/CollectionTutorial.h"
#include "events/LiveEvent.h"
#include "lobby/LobbyFlows.h"
#include "lobby/LobbyMain.h"
#include "outgame/OutgameTutorialManager.h"

static Ref<SceneObject> FindSign(const LobbyMain& lobby, const std::string& name) {
  for (const Ref<BannerBase>& banner : lobby.Banners())
    if (banner->Object().name == name && banner->IsActive()) return &banner->Object();
  return {};
}

bool ShowGuide(LobbyMain& lobby, const LiveEvent& event) {
  if (event.IsGuideSeen()) return false;
  const std::optional<std::string> words = event.Guide();
  const Ref<SceneObject> sign = words ? FindSign(lobby, event.names.sign) : nullptr;
  if (!sign || !OutgameTutorialManager::SetTutorials(
                   {.fingerTarget = sign, .allowButtonNames = {event.names.sign}, .text = *words, .textPosY = -200}))
    return false;
  // Kept only after SetTutorials has accepted, so an event whose sign is absent or inactive stays
  // unseen and gets another chance at a later call.
  event.KeepGuideSeen();
  Visit::Current().hasInvited = true;
  return true;
}

void ShowLobbyTutorial(LobbyMain& lobby) {
  if (Visit::Current().hasInvited || OutgameTutorialManager::IsShowing()) return;
  const auto show = [&](const std::unique_ptr<LiveEvent>& event) { return ShowGuide(lobby, *event); };
  // any_of stops at the first guide that is shown, so the events after it keep theirs for later.
  if (!std::ranges::any_of(LiveEvent::All(), show)) CollectionTutorial::Instance().ShowLobbySceneTutorial();
  Visit::Current().hasInvited = OutgameTutorialManager::IsShowing();
}
