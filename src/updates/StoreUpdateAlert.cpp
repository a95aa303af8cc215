/*
 * Asks StoreUpdateHelper whether an update is due, shows the alert and acts on the answer. A yes
 * opens the store, while a no to an optional update stores its version as skipped. An optional
 * update is offered once per call; one that must be comes round again.
 */
#include "updates/StoreUpdateAlert.h"

#include "platform/NativeInterface.h"
#include "platform/Profile.h"
#include "updates/StoreUpdateHelper.h"

static std::string Or(const std::string& text, const char* own) { return text.empty() ? own : text; }

static Task<bool> WantsUpdate(StoreUpdate update) {
  const Signal<bool> answer;
  NativeInterface::ShowAlert(Or(update.title, "Update Available!"),
                             Or(update.message, "A new version is ready!\nUpdate now for a better experience"),
                             Or(update.button, "Update"), update.isOptionalUpdate ? "Later" : "",
                             [answer](bool isPositive) { answer.Give(isPositive); });
  co_await Unhurried(answer.Given());
  co_return answer.Value();
}

Task<> ShowStoreUpdateAlert() {
  // The update is read only after isNeeded is known to be true, since the answer can come without
  // one.
  const auto [isNeeded, update] = co_await StoreUpdateHelper::CheckForStoreUpdateAsync(Profile::CurrentVersion());
  if (!isNeeded) co_return;
  while (true) {
    const bool wantsUpdate = co_await WantsUpdate(*update);
    // For an update that must be, a no opens the store just as a yes does.
    if (wantsUpdate || !update->isOptionalUpdate)
      NativeInterface::OpenStore(NativeInterface::GetBundleIdentifier());
    else
      StoreUpdateHelper::LastSkippedVersion.Set(update->version);
    if (update->isOptionalUpdate) co_return;
    co_await Seconds(1);
  }
}
