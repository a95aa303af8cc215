#include "startup/AfterLogin.h"

#include "account/AccountStart.h"
#include "cloudcopy/DuplaneHelper.h"
#include "platform/Platform.h"
#include "startup/Rooms.h"

// The progress comes first, so that presents are added to the copy that counts.
static Task<> FollowLogin(LoginResult result, LoginBridge::TYPE type) {
  if (!vantor::IsSuccess(result)) co_return;
  co_await Unhurried(Until(Platform::IsInitialized));
  const SyncResult sync = co_await DuplaneHelper::SyncWithInitLoginResult(result, type);
  // Whoever has just chosen a copy learns why nothing came of it.
  if (sync == SyncResult::ServiceUnavailable && DuplaneHelper::HasAskedPlayer())
    co_await VantorHelper::ShowServiceUnavailableAlert();
  AccountStart::End();
  Begin(&Room::afterLogin);
}

void WatchLogin() {
  Begin(&Room::beforeLogin);
  VantorHelper::OnCompleteInit().Add(
      [](LoginResult result, LoginBridge::TYPE type) { FollowLogin(result, type).Forget(); });
}
