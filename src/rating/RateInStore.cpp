/*
 * Opens the store's review page for this bundle if the network is reachable; otherwise it asks the
 * no-internet question and returns false.
 */
#include "rating/RateInStore.h"

#include "net/NetworkChecker.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "ui/covers/RewardAdFailPopup.h"

bool RateInStore() {
  if (!GlobalNetworkChecker::IsReachable()) {
    Ask(RewardAdFailQuestion{.screen = "NoInternetPopup"});
    return false;
  }
  Platform::SetRecoverPoint("rating");
  NativeInterface::OpenReviewPage(NativeInterface::GetBundleIdentifier());
  return true;
}
