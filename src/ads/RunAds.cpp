/*
 * Starts the ads once the remote configuration is there, with a mode put together from what
 * applies to this player. Videos are in every mode; interstitials and the banner are added by
 * their own conditions.
 */
#include "ads/RunAds.h"

#include "ads/AdManager.h"
#include "engine/services/Services.h"
#include "platform/TaskManager.h"
#include "player/PathProgress.h"
#include "remote/TSNRemoteConfigHelper.h"
#include "store/purchase/Mercan.h"
#include "wallet/Wallet.h"

// What was bought changes the wallet first and the player's standing then.
static void StopForPayers(const InventoryItem&, int) {
  TaskManager::DoNextFrame([] {
    if (Mercan::IsRich() && AdManager::Instance()->Running()) AdManager::Instance()->Stop();
  });
}

Task<> RunAds() {
  AdManager* ads = AdManager::Instance();
  if (!ads || ads->Running()) co_return;
  co_await TSNRemoteConfigHelper::InitializeAsync();
  // Asked again because another call may have started the ads during the wait.
  if (ads->Running()) co_return;
  const bool hasInterstitials =
      !Mercan::IsRich() && PathProgress::LastClearLevelIndex() >= ads->InterstitialTriggerLevel();
  const int mode = AdManager::VideoAds | (hasInterstitials ? AdManager::InterstitialAds : 0) |
                   (engine::Services::Current().ads->InsistsOnBanner() ? AdManager::BannerAds : 0);
  // Purchases are watched only if interstitials really began; for a player who had already paid
  // there is nothing to stop.
  if (ads->Run(mode) && hasInterstitials) Wallet::itemChangedCallback().Add(StopForPayers);
}
