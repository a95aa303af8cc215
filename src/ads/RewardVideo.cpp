#include "ads/RewardVideo.h"

#include "ads/AdManagerWrapper.h"
#include "analytics/AnalyticsHelper.h"
#include "gamelog/LogHelper.h"
#include "net/NetworkChecker.h"
#include "session/RewardAdFailPopup.h"

using Result = LogHelperDataSource::ChanceResult;

Task<Result> WatchVideo(std::string zone, std::string name) {
  if (!GlobalNetworkChecker::IsReachable()) {
    Ask(RewardAdFailQuestion{.type = RewardAdFailType::ErrNetwork});
    co_return Result::Connection_Error;
  }
  LogHelper::StartActionTimer();
  const AdLoadResult video = co_await AdManagerWrapper::Load(zone);
  if (!video.isAdLoadable) {
    Ask(RewardAdFailQuestion{.type = RewardAdFailType::ErrNoAd});
    co_return Result::Failed_to_Ads_Load;
  }
  AnalyticsHelper::LogEvent("RewardAD", name, "Show");
  if (video.adResult == VideoResult::LOAD_TIMEOUT) {
    AdManagerWrapper::ShowTimeoutPopup();
    co_return Result::Failed_to_Ads_Load;
  }
  if (video.adResult != VideoResult::COMPLETE_SHOW) co_return Result::Cancel;
  AnalyticsHelper::LogEvent("RewardAD", name, "Complete");
  co_return Result::Success;
}
