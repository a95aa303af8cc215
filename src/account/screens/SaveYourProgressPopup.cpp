#include "account/screens/SaveYourProgressPopup.h"

#include "account/NetworkRecoveryHelper.h"
#include "cloudcopy/DataSyncPopups.h"
#include "cloudcopy/DuplaneHelper.h"
#include "engine/net/Http.h"
#include "foundation/ScreenLock.h"
#include "platform/Platform.h"
#include "session/AdBreak.h"
#include "ui/covers/RewardAdFailPopup.h"

static constexpr LoginBridge::TYPE type = LoginBridge::TYPE::FACEBOOK;

// A game that could not be brought together stays without the account. Once two accounts have become one, he is signed
// in: what the cloud's server has missed comes with the next sync.
static Task<SyncResult> SignInAndSync() {
  // He looks at a locked screen. While the account's server is silent, only others go on waiting for it.
  constexpr float patience = 15;
  const Task<bool> account = NetworkRecoveryHelper::EnsureVantorReadyAsync();
  co_await Unhurried(UntilOrTimeout([&account] { return account.IsDone(); }, patience));
  if (!VantorHelper::IsReadyToSocialLogin()) co_return SyncResult::Fail;
  const LoginResult login = co_await VantorHelper::SocialLogin(type);
  if (login == LoginResult::NativeLoginFail) co_return SyncResult::Closed;
  if (!vantor::IsSuccess(login)) co_return SyncResult::Fail;
  const SyncResult sync = co_await DuplaneHelper::SyncWithSocialLoginResult(login, type);
  if (login == LoginResult::SuccessWithResolveDuplicateLogin) co_return SyncResult::Success;
  if (sync != SyncResult::Success) co_await VantorHelper::SocialLogout();
  co_return sync;
}

Task<> SaveYourProgressPopup::Connect() {
  if (engine::CurrentReachability() == engine::Reachability::None) co_return Ask(RewardAdFailQuestion{});
  if (VantorHelper::IsServiceUnavailable()) co_return co_await VantorHelper::ShowServiceUnavailableAlert();
  Platform::SetRecoverPoint("datasynclogin");
  AdBreak::Begin(30);
  ScreenLock::Lock(true);
  const SyncResult sync = co_await SignInAndSync();
  ScreenLock::Unlock();
  if (sync == SyncResult::ServiceUnavailable) co_await VantorHelper::ShowServiceUnavailableAlert();
  co_await Asked(DataSyncResultQuestion{.result = sync});
  if (const Ref<SaveYourProgressPopup> self(this); self)
    Close(sync == SyncResult::Success ? SYP_CALLBACK::CONNECTION : SYP_CALLBACK::DISCONNECTION);
}
