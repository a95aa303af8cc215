/*
 * Runs one offered video from the network check to a single result for the caller. The load is
 * awaited, the outcome picks the popup if one is due, and the events are sent on the way under the
 * names given. Being offline ends it before the action timer starts.
 */
#include "ads/RewardVideo.h"

#include "ads/AdManagerWrapper.h"
#include "analytics/AnalyticsHelper.h"
#include "gamelog/LogHelper.h"
#include "net/NetworkChecker.h"
#include "ui/covers/RewardAdFailPopup.h"

using Result = LogHelperDataSource::ChanceResult;

static void Tell(const std::string& name, const char* step) {
  if (!name.empty()) AnalyticsHelper::LogEvent("RewardAD", name, step);
}

Task<Result> WatchVideo(std::string zone, VideoNames names) {
  if (!GlobalNetworkChecker::IsReachable()) {
    Ask(RewardAdFailQuestion{.type = RewardAdFailType::ErrNetwork});
    co_return Result::Connection_Error;
  }
  LogHelper::StartActionTimer();
  const AdLoadResult video = co_await AdManagerWrapper::Load(zone);
  if (video.isAdLoadable) Tell(names.shown, names.step);
  switch (video.adResult) {
    case VideoResult::COMPLETE_SHOW: Tell(names.watched, "Complete"); co_return Result::Success;
    case VideoResult::LOAD_TIMEOUT: AdManagerWrapper::ShowTimeoutPopup(); co_return Result::Failed_to_Ads_Load;
    case VideoResult::SHOW_FAILED:
    case VideoResult::NOT_POSSIBLE_TO_SHOW: Ask(RewardAdFailQuestion{.type = RewardAdFailType::ErrNoAd}); break;
    case VideoResult::USER_CANCELED:
    case VideoResult::DAILY_LIMIT_REACHED: break;  // the player knows
  }
  // Reached by the cases that break. A video that had loaded counts as the player's cancel, even
  // when showing it failed; one that had not counts as a failed load.
  co_return video.isAdLoadable ? Result::Cancel : Result::Failed_to_Ads_Load;
}
