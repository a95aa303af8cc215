#include "account/screens/AccountDeletionHelper.h"

#include "account/screens/AccountDeletionPopups.h"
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

static Task<> ShowNotice(const char* name) {
  const ScreenLock lock;
  co_await ConsentWindow::Open<AccountDeletionPopupBase>(name).Answered();
}

Task<> AccountDeletionHelper::ShowFailPopup() { return ShowNotice("AccountDeletionFail"); }
Task<> AccountDeletionHelper::ShowCompleteAndQuitPopup() { return ShowNotice("AccountDeletionComplete"); }

Task<> SessionExpiredHelper::Show() {
  co_await ShowNotice("SessionExpiredQuit");
  DelayedQuitHelper::QuitApplication(true);
}
