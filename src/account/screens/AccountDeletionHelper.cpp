#include "account/screens/AccountDeletionHelper.h"

#include "account/VantorHelper.h"
#include "account/screens/AccountDeletionPopups.h"
#include "account/screens/UserDataDeletionHelper.h"
#include "foundation/ScreenLock.h"
#include "session/DelayedQuitHelper.h"

Task<bool> AccountDeletionHelper::Show() {
  const ScreenLock lock;
  const Ref<AccountDeletionConsentPopup> consent =
      &ConsentWindow::Open<AccountDeletionConsentPopup>("AccountDeletionConsent");
  while (co_await consent->Answered()) {
    if (co_await ConsentWindow::Open<AccountDeletionConfirmPopup>("AccountDeletionConfirm").Answered()) {
      World::Current().Destroy(*consent->Object().Parent());
      co_return true;
    }
    consent->ComeBack();
  }
  co_return false;
}

// It stays through changes of scene.
static Task<> ShowNotice(const char* name) {
  const ScreenLock lock;
  auto& notice = ConsentWindow::Open<AccountDeletionPopupBase>(name);
  World::Current().Keep(*notice.Object().Parent());
  co_await notice.Answered();
}

// Whoever cannot sign in as the owner would try in vain again later.
Task<> AccountDeletionHelper::ShowFailPopup(const ErrorReason& error) {
  return ShowNotice(error.reason == VantorHelper::ownerIsMissing ? "AccountDeletionDenied" : "AccountDeletionFail");
}
Task<> AccountDeletionHelper::ShowCompleteAndQuitPopup() { return ShowNotice("AccountDeletionComplete"); }

void SessionExpiredHelper::Watch() {
  VantorHelper::OnSessionExpired().Add([] {
    if (VantorHelper::CurrentState() != LoginState::TryConnect) Show().Forget();
  });
}

// A session also ends with its account. Then that is all there is to say.
Task<> SessionExpiredHelper::Show() {
  co_await Unhurried(Until([] { return !UserDataDeletionHelper::IsDeletingAccount(); }));
  co_await ShowNotice("SessionExpiredQuit");
  DelayedQuitHelper::QuitApplication(true);
}
