#include "startup/AfterLogin.h"

#include "account/AccountStart.h"
#include "account/Help.h"
#include "cloudcopy/CommonDBPrefs.h"
#include "cloudcopy/DuplaneHelper.h"
#include "platform/Platform.h"
#include "presents/MessageCenter.h"
#include "presents/StudioGifts.h"
#include "store/purchase/PurchaserRecord.h"

// The progress comes first, so that presents are added to the copy that counts.
static Task<> FollowLogin(LoginResult result, LoginBridge::TYPE type) {
  if (!vantor::IsSuccess(result)) co_return;
  co_await Until(Platform::IsInitialized);
  const SyncResult sync = co_await DuplaneHelper::SyncWithInitLoginResult(result, type);
  // Whoever has just chosen a copy learns why nothing came of it.
  if (sync == SyncResult::ServiceUnavailable && DuplaneHelper::HasAskedPlayer())
    co_await VantorHelper::ShowServiceUnavailableAlert();
  AccountStart::End();
  co_await StudioGifts::Load();
}

void WatchLogin() {
  CommonDBPrefs::Start();
  StudioGifts::Start();
  MessageCenter::Start();
  PurchaserRecord::Start();
  Help::Start();
  VantorHelper::OnCompleteInit().Add(
      [](LoginResult result, LoginBridge::TYPE type) { FollowLogin(result, type).Forget(); });
}
