#include "startup/CloudCopyStart.h"

#include "account/SaveYourProgressQuestion.h"
#include "account/SocialLoginBridge.h"
#include "cloudcopy/DataConflictResolver.h"
#include "cloudcopy/DuplaneHelper.h"
#include "cloudcopy/UserGameData.h"
#include "cloudcopy/UserWalletData.h"
#include "lives/PostSystem.h"
#include "lobby/LobbyMain.h"
#include "outgame/OutgameMain.h"
#include "platform/Platform.h"
#include "play/PlayScene.h"
#include "presents/RewardBadges.h"
#include "rewards/Claims.h"
#include "session/DelayedQuitHelper.h"
#include "session/LevelWon.h"
#include "startup/AppEntryPoint.h"
#include "wallet/Wallet.h"

namespace {

// At the gate once it is open, or in the lobby. Nobody is disturbed there, and nothing is in play.
bool IsQuiet() {
  if (!Platform::IsInitialized()) return false;
  if (const auto gate = World::Current().FindFirst<AppEntryPoint>()) return gate->IsIdle();
  const auto lobby = World::Current().FindFirst<LobbyMain>();
  return lobby && lobby->IsReadyForCopy();
}

// The lobby that stands shows what the player had before, and so does whatever is open above it. One that is still on
// its way opens with what he has now, and so does the next start of a game that ends.
Task<> OpenLobbyAnew() {
  const Ref<OutgameMain> lobby = OutgameMain::Current();
  const Ref<SceneUIManager> screens = SceneUIManager::Instance();
  const auto isReady = [&] {
    return !lobby || (!screens->GetUIBase(SaveYourProgressQuestion{}.screen) && !screens->isSceneChanging);
  };
  // As a rule at once: a frame later something more could greet him, only to be swept away.
  if (!isReady()) co_await Unhurried(Until(isReady));
  if (lobby && !DelayedQuitHelper::IsShuttingDown()) co_await ChangeLobbyScene({.opensAnew = true});
}

}  // namespace

void StartCloudCopy() {
  SocialLoginBridge::AddAll();
  DuplaneHelper::AddDataConverter(std::make_unique<UserGameDataConverter>());
  DuplaneHelper::AddDataConverter(std::make_unique<UserWalletDataConverter>());
  DuplaneHelper::SetDataConflictResolver(std::make_unique<DataConflictResolver>(IsQuiet));
  OnLevelWon().Add([](LevelWon&) { DuplaneHelper::UploadClientData(); });
  Wallet::itemChangedCallback().Add([](const InventoryItem&, int) { DuplaneHelper::UploadClientData(); });
  PostSystem::OnChangePost().Add(DuplaneHelper::UploadClientData);
  Claims::OnChange().Add(DuplaneHelper::UploadClientData);
  Claims::IsNewsComing() = DuplaneHelper::IsUnderWay;
  Claims::IsNewsHeldBack() = DuplaneHelper::IsHeldBack;
  SceneUIManager::OnSceneLoadedEvent().Add([](const std::string& scene) {
    if (scene == "OutgameV2") DuplaneHelper::CatchUp().Forget();
  });
  Platform::OnEnterFromApplicationPause().Add([] { DuplaneHelper::LookAgain().Forget(); });
  DuplaneHelper::OnGameChanged().Add(RewardBadges::CheckBadges);
  DuplaneHelper::OnGameChanged().Add([] { OpenLobbyAnew().Forget(); });
}
