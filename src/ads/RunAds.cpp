#include "ads/RunAds.h"

#include <algorithm>

#include "account/TSNRemoteConfigHelper.h"
#include "ads/AdManager.h"
#include "engine/device/Device.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "puzzle/level/Root.h"
#include "wallet/Wallet.h"

static bool IsPayer() { return Platform::TotalPurchaseCount.Get() > 0 || Profile::IsIapWhale(); }

// The game has no banner; whoever wants to see one asks on the command line.
static bool WantsBanner() {
  const std::vector<std::string>& arguments = engine::Device::Current().facts.arguments;
  return std::ranges::find(arguments, "banner") != arguments.end();
}

static void StopForPayers(const InventoryItem&, int) {
  if (IsPayer() && AdManager::Instance()->Running()) AdManager::Instance()->Stop();
}

Task<> RunAds() {
  AdManager* ads = AdManager::Instance();
  if (!ads || ads->Running()) co_return;
  co_await TSNRemoteConfigHelper::InitializeAsync();
  if (ads->Running()) co_return;
  const bool hasInterstitials = !IsPayer() && Root::Data().LastClearLevelIndex() >= ads->InterstitialTriggerLevel();
  const int mode = AdManager::VideoAds | (hasInterstitials ? AdManager::InterstitialAds : 0) |
                   (WantsBanner() ? AdManager::BannerAds : 0);
  if (ads->Run(mode) && hasInterstitials) Wallet::itemChangedCallback().Add(StopForPayers);
}
