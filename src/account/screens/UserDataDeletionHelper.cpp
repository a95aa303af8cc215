#include "account/screens/UserDataDeletionHelper.h"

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
#include "session/RewardAdFailPopup.h"

namespace {

struct Deletion {
  bool isRunning = false;
};
Deletion& Now() { return World::Current().Own<Deletion>(); }

// The league keeps its results in files of its own.
bool DeleteFromDevice() try {
  const ScreenLock lock(true);
  for (const char* file : {"DuvudezozEziredOvur.db", "DuvudezozEziredOvur-log.db"}) engine::Files::Delete(file);
  engine::Preferences::SetInt("ACCOUNT_DELETED", 1);
  AnalyticsHelper::LogAccountDeleteSucceed();
  return true;
}
FAILS_WITH(false)

Task<> AskAndDelete() {
  if (!GlobalNetworkChecker::IsReachable()) co_return Ask(RewardAdFailQuestion{});
  if (VantorHelper::IsServiceUnavailable()) co_return co_await VantorHelper::ShowServiceUnavailableAlert();
  if (!co_await AccountDeletionHelper::Show()) co_return;
  AdBreak::Begin(60);
  if (!DeleteFromDevice()) co_return co_await AccountDeletionHelper::ShowFailPopup();
  co_await AccountDeletionHelper::ShowCompleteAndQuitPopup();
  DelayedQuitHelper::QuitApplication(true);
}

}  // namespace

bool UserDataDeletionHelper::IsDeletingAccount() { return Now().isRunning; }

Task<> UserDataDeletionHelper::DeleteUserAccount() {
  if (std::exchange(Now().isRunning, true)) co_return;
  co_await AskAndDelete();
  Now().isRunning = false;
}
