/*
 * Compares stored versions to decide whether the player still has to hear of the changed policy,
 * and shows the popup if so. ShowIfNeededAsync waits for the popup's own task, takes the window
 * away when time runs out, and then reads the answer from that same task. Only Accept is written
 * down.
 */
#include "consent/PrivacyPolicyNotice.h"

#include "consent/PrivacyPolicyPopup.h"
#include "consent/ZDConsentSetting.h"
#include "engine/data/Preferences.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "platform/Profile.h"
#include "utilities/Versions.h"

using engine::Preferences;

static constexpr const char* acceptedKey = "PrivacyPolicyNoticeVersion";
static constexpr float longestWait = 30;

// A version that cannot be read is no reason to keep the news from the player.
bool PrivacyPolicyNotice::NeedsNotice() try {
  const SemanticVersion notice(NoticeVersion);
  if (SemanticVersion(Profile::InstallVersion()) >= notice) return false;
  // A player who installed 2607.0.0 and has nothing stored compares 1.0.0 with 2608.0.3 and gets
  // the notice; once 2608.0.3 is stored, no longer.
  return SemanticVersion(Preferences::GetText(acceptedKey, "1.0.0")) < notice;
}
FAILS_WITH(true)

Task<> PrivacyPolicyNotice::ShowIfNeededAsync() {
  if (!NeedsNotice()) co_return;
  const std::string& address = ZDConsentSetting::Current().privacyPolicyURL;
  if (address.empty()) {
    TSNLogger::LogWarning("[PrivacyPolicyNotice] PolicyUrl is empty, skip showing notice");
    co_return;
  }
  auto popup = PrivacyPolicyPopup::Show(
      {.PolicyUrl = address, .ShowCloseButton = false, .CloseOnBackdropClick = false, .CloseOnEscapeKey = false});
  if (!co_await Unhurried(UntilOrTimeout([&] { return popup.IsDone(); }, longestWait))) {
    TSNLogger::LogWarning("[PrivacyPolicyNotice] popup response timeout(30s)");
    // Resolves the window with None, which lets the task awaited below come to its end.
    PrivacyPolicyPopup::Hide(PrivacyPolicyPopupResult::None);
  }
  if (co_await popup == PrivacyPolicyPopupResult::Accept) Preferences::SetText(acceptedKey, NoticeVersion);
}
