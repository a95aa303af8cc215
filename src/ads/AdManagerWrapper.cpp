/*
 * Turns the callbacks of AdManager into an answer that can be awaited: Load asks whether a video
 * can be shown, starts it and waits until it has ended or an assertion fails. Without an ad
 * manager or a video to show, it answers with the defaults of AdLoadResult.
 */
#include "ads/AdManagerWrapper.h"

#include <atomic>

#include "ads/AdManager.h"
#include "analytics/AnalyticsHelper.h"
#include "foundation/Debugger.h"
#include "foundation/ScreenLock.h"
#include "ui/covers/CommonTwoButtonPopup.h"

namespace {

// An assertion that fails somewhere while a video is awaited ends the wait: the game may be in a state in which the end
// never comes.
class AssertionWatch {
 public:
  AssertionWatch()
      : number_(Debugger::OnSendAllowedLog.Add([failed = failed_](LogLevel level, const std::string&) {
          if (level == LogLevel::Assert) *failed = true;
        })) {}
  ~AssertionWatch() { Debugger::OnSendAllowedLog.Remove(number_); }
  AssertionWatch(const AssertionWatch&) = delete;
  bool HasFailed() const { return *failed_; }

 private:
  // Stands before number_, whose initializer copies it into the handler: members are built in the
  // order of their declaration.
  const std::shared_ptr<std::atomic<bool>> failed_ = std::make_shared<std::atomic<bool>>(false);
  const int number_;
};

bool IsReported(VideoResult result) {
  return result == VideoResult::COMPLETE_SHOW || result == VideoResult::USER_CANCELED ||
         result == VideoResult::LOAD_TIMEOUT;
}

}  // namespace

Task<AdLoadResult> AdManagerWrapper::Load(std::string zone) {
  AdManager* ads = AdManager::Instance();
  if (!ads || !ads->IsPossibleToShowVideo()) co_return AdLoadResult{};
  const AssertionWatch assertions;
  const Signal<VideoResult> ended;
  ads->ShowVideo(zone, [ended](VideoResult result) { ended.Give(result); });
  co_await Until([&] { return ended.IsGiven() || assertions.HasFailed(); });
  if (!ended.IsGiven()) {
    // Reached only through a failed assertion. adResult keeps its default NOT_POSSIBLE_TO_SHOW,
    // but isAdLoadable is true, which sets this apart from having had no video at all. No event is
    // logged.
    ScreenLock::Unlock();
    co_return AdLoadResult{.isAdLoadable = true};
  }
  const AdLoadResult result{.isAdLoadable = true, .adResult = ended.Value()};
  if (IsReported(result.adResult)) AnalyticsHelper::LogEvent("RewardAD_more", zone, true, result.adResult);
  co_return result;
}

void AdManagerWrapper::ShowTimeoutPopup() {
  Ask(TwoButtonQuestion{.title = "Try again",
                        .message = "Rewarded ads are\ncurrently unavailable.\nTry again 10 seconds later.",
                        .first = "OK"});
}
