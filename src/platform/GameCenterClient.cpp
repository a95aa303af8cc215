#include "platform/GameCenterClient.h"

#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"
#include "platform/ApplicationUtil.h"

namespace GameCenter {

static engine::GameService& Service() { return *engine::Services::Current().games; }

void Client::Authenticate() {
  if (!ApplicationUtil::IsRuntimeGoogleStore()) return;
  Service().SignIn([](bool isSignedIn) {
    if (!isSignedIn) TSNLogger::LogWarning("The player is not signed in to the store's game service");
  });
}

void Client::ReportAchievementProgress(const std::string& achievementKey, double progress,
                                       std::function<void(bool)> callback) {
  if (ApplicationUtil::IsRuntimeGoogleStore())
    Service().ReportProgress(achievementKey, progress, std::move(callback));
  else if (callback)
    callback(false);
}

GameStatsRecordResult Client::RecordGameStatsEvent(const engine::GameEvent& event) {
  if (!ApplicationUtil::IsRuntimeGoogleStore()) return GameStatsRecordResult::UnsupportedPlatform;
  Service().Record({event});
  return GameStatsRecordResult::RecordedToSdk;
}

GameStatsRecordResult Client::RecordGameStatsProgress(std::int64_t currentProgress) {
  return RecordGameStatsEvent({"progressUpdate", {{"currentProgress", currentProgress}}});
}

}  // namespace GameCenter
