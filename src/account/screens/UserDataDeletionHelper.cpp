#include "account/screens/UserDataDeletionHelper.h"

#include "account/Backend.h"
#include "account/VantorHelper.h"
#include "account/screens/AccountDeletionHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "foundation/Guard.h"
#include "foundation/ScreenLock.h"
#include "net/NetworkChecker.h"
#include "session/AdBreak.h"
#include "session/DelayedQuitHelper.h"
#include "ui/covers/RewardAdFailPopup.h"

namespace {

struct Deletion {
  bool isRunning = false;
};
Deletion& Now() { return World::Current().Own<Deletion>(); }

// The account goes where it was made first: what is told to be gone must not live on there, and a server that fails
// costs the player nothing here.
Task<ErrorReason> DeleteFromServer() {
  const ScreenLock lock(true);
  if (!vantor::Backend::HasServer()) co_return ErrorReason::Ok();
  co_await Unhurried(Until(VantorHelper::IsInitFinished));
  if (!VantorHelper::IsReady()) co_await VantorHelper::ManualInitAsync();
  const bool isKnown = VantorHelper::UserId() && !VantorHelper::IsRefused();
  if (!isKnown) co_return ErrorReason::Ok();  // all that is left of this player is here
  co_return co_await VantorHelper::DeleteUser();
}

// The league keeps its results in files of its own.
bool DeleteFromDevice() try {
  const ScreenLock lock(true);
  for (const char* file : {"DuvudezozEziredOvur.db", "DuvudezozEziredOvur-log.db"}) engine::Files::Delete(file);
  engine::Preferences::SetInt("ACCOUNT_DELETED", 1);
  AnalyticsHelper::LogAccountDeleteSucceed();
  return true;
}
FAILS_WITH(false)

// Whether it is gone.
Task<bool> AskAndDelete() {
  if (!GlobalNetworkChecker::IsReachable()) {
    Ask(RewardAdFailQuestion{});
    co_return false;
  }
  if (VantorHelper::IsServiceUnavailable()) {
    co_await VantorHelper::ShowServiceUnavailableAlert();
    co_return false;
  }
  if (!co_await AccountDeletionHelper::Show()) co_return false;
  AdBreak::Begin(60);
  const ErrorReason deletion = co_await DeleteFromServer();
  const bool isGone = deletion.isOk && DeleteFromDevice();
  co_await (isGone ? AccountDeletionHelper::ShowCompleteAndQuitPopup()
                   : AccountDeletionHelper::ShowFailPopup(deletion));
  co_return isGone;
}

}  // namespace

bool UserDataDeletionHelper::IsDeletingAccount() { return Now().isRunning; }

Task<> UserDataDeletionHelper::DeleteUserAccount() {
  if (std::exchange(Now().isRunning, true)) co_return;
  if (co_await AskAndDelete()) co_return DelayedQuitHelper::QuitApplication(true);
  Now().isRunning = false;
}
