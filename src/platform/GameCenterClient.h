#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <functional>
#include <string>

#include "engine/services/GameService.h"

namespace GameCenter {

enum class GameStatsRecordResult : int {
  RecordedToSdk,
  QueuedToMainThread,
  QueuedUntilAuthenticated,
  InvalidEvent,
  UnsupportedPlatform,
  QueueFull,
  FailedToRecord
};
BOOST_DESCRIBE_ENUM(GameStatsRecordResult, RecordedToSdk, QueuedToMainThread, QueuedUntilAuthenticated, InvalidEvent,
                    UnsupportedPlatform, QueueFull, FailedToRecord)

// The store's place for achievements and play statistics.
class Client {
 public:
  // At the program's start. Nothing waits for it.
  static void Authenticate();
  // In percent. The callback comes once, whatever happens.
  static void ReportAchievementProgress(const std::string& achievementKey, double progress,
                                        std::function<void(bool success)> callback);
  static GameStatsRecordResult RecordGameStatsEvent(const engine::GameEvent& event);
  // How far the player has come in the game.
  static GameStatsRecordResult RecordGameStatsProgress(std::int64_t currentProgress);
};

}  // namespace GameCenter
