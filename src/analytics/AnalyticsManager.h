#pragma once

#include <memory>
#include <string>
#include <vector>

#include "analytics/AnalyticsSender.h"
#include "platform/ApplicationEventHelper.h"

namespace analytics {

// Routes events to the senders, knows what is known of the player, and tells of sessions and levels. AnalyticsHelper is
// its door.
class AnalyticsManager : public IApplicationEventListener {
 public:
  static AnalyticsManager& Current();

  // Hears from now on how the program comes and goes, and what the player agrees to.
  void BindEvents();

  bool LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType, EventParameters parameters);
  bool SetUserProperty(const std::string& key, const std::string& value);

  // One level at a time.
  bool StartStageEvent(const std::string& stage, int level);
  bool EndStageEvent(bool isCleared, int level);

  void OnApplicationPause(bool paused) override;
  void OnApplicationQuit() override;

  // In the order in which they joined; one of each kind.
  std::vector<std::unique_ptr<IAnalyticsSender>> senders;
  TextPairs userProperties;
  // Events of other threads. They wait until the player comes back to the game.
  struct AnalyticsInfo {
    std::string eventName;
    ANALYTICS_TYPE analyticsType;
    EventParameters parameters;
  };
  std::vector<AnalyticsInfo> analyticsInfos;

 private:
  void Send(const std::string& eventName, ANALYTICS_TYPE analyticsType, const EventParameters& parameters);
  void OnEndSession();

  double startTime_ = 0;  // of the level, in game seconds
  int lastPlayedLevel_ = -1;
  bool loggingStageEvent_ = false;
  bool isApplicationPaused_ = false;
};

}  // namespace analytics
