/*
 * Turns the callbacks of the engine's update service into signals that coroutines can wait for.
 * The getter asks for the store's version and keeps it, while the handler decides whether the
 * store's own popup can be used and runs the update.
 */
#include "spare/updates/GooglePlayUpdates.h"

#include "engine/data/Text.h"
#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"
#include "platform/NativeInterface.h"
#include "platform/Profile.h"

using Answer = Signal<engine::UpdateAnswer>;
static auto GiveTo(const Answer& answer) {
  // The callback holds a copy of the signal, because the answer may come after Get has timed out
  // and its local is gone.
  return [answer](const engine::UpdateAnswer& given) { answer.Give(given); };
}
static engine::UpdateService& Store() { return *engine::Services::Current().updates; }

Task<std::optional<TSNVersion>> GooglePlayStoreVersionGetter::Get(float timeoutSeconds) {
  if (cache_) co_return cache_;
  const Answer answer;
  Store().Ask(GiveTo(answer));
  const bool isAnswered = co_await UntilOrTimeout([&] { return answer.IsGiven(); }, timeoutSeconds);
  // A failure leaves the cache empty, so the next call asks again.
  if (isAnswered && answer.Value().error == 0)
    cache_ = TSNVersion(answer.Value().versionCode);
  else
    TSNLogger::LogError("the store names no version: " + (isAnswered ? answer.Value().text : "it is silent"));
  co_return cache_;
}

bool GoogleSystemUpdatePopupHandler::IsAvailable() {
  constexpr int tooOld = 20;
  // Level 21 is the lowest that passes.
  if (!Profile::IsEnableCheat()) return NativeInterface::GetAndroidAPILevel() > tooOld;
  const auto& suggestion = StoreUpdateChecker::Instance().GetVersionSuggestion();
  if (!suggestion || !suggestion->message.starts_with("AndroidAPILevel")) return false;
  // "AndroidAPILevel:25" yields 25 and passes. A text without a colon or number yields 0 and does
  // not.
  return engine::ParseInt(suggestion->message.substr(suggestion->message.rfind(':') + 1)).value_or(0) > tooOld;
}

Task<> GoogleSystemUpdatePopupHandler::Show() {
  const auto& suggestion = StoreUpdateChecker::Instance().GetVersionSuggestion();
  if (suggestion) co_await ShowManually(suggestion->Urgency());
}

Task<> GoogleSystemUpdatePopupHandler::ShowManually(UpdatePriority priority) {
  if (!StoreUpdateChecker::Instance().IsNeedUpdate()) co_return;
  const Answer end;
  Store().Begin(priority == UpdatePriority::MustImmediately, GiveTo(end));
  // Waits without a time limit until the store reports an end.
  co_await end.Given();
  if (end.Value().error != 0) TSNLogger::LogError("the update failed: " + end.Value().text);
}
