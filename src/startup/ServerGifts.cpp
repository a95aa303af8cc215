#include "startup/ServerGifts.h"

#include "account/AccountStart.h"
#include "account/CommonDBPrefs.h"
#include "account/DuplaneHelper.h"
#include "account/Help.h"
#include "account/PurchaserRecord.h"
#include "platform/Platform.h"
#include "rewards/MessageCenter.h"
#include "rewards/StudioGifts.h"

// The progress comes first, so that presents are added to the copy that counts.
static Task<> LookForGifts(LoginResult result, LoginBridge::TYPE type) {
  if (!vantor::IsSuccess(result)) co_return;
  co_await Until(Platform::IsInitialized);
  const SyncResult sync = co_await DuplaneHelper::SyncWithInitLoginResult(result, type);
  // Whoever has just chosen a copy learns why nothing came of it.
  if (sync == SyncResult::ServiceUnavailable && DuplaneHelper::HasAskedPlayer())
    co_await VantorHelper::ShowServiceUnavailableAlert();
  if (sync == SyncResult::Success) co_await CommonDBPrefs::Download();
  if (sync == SyncResult::NotAllowed) co_await CommonDBPrefs::Upload();
  AccountStart::End();
  co_await StudioGifts::Load();
}

void WatchForServerGifts() {
  StudioGifts::Start();
  MessageCenter::Start();
  PurchaserRecord::Start();
  Help::Start();
  VantorHelper::OnCompleteInit().Add(
      [](LoginResult result, LoginBridge::TYPE type) { LookForGifts(result, type).Forget(); });
}
