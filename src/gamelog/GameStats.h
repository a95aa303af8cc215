#pragma once

#include <string>

// What the store's game service hears of the player's progress: achievements, streaks, days. Nothing here fails its
// caller.

// Tells of each achievement for cleared levels until the service has taken it.
class GameCenterAchievementReporter {
 public:
  static void ReportLevelClear();
};

// Follows the attempts at levels.
class GameStatsGameplayTracker {
 public:
  static void BeginAttempt();
  // Streak and day count first clears only.
  static void FinishAttemptCleared(bool isFirstClear);
  static void FinishAttemptNotCleared();
  // Counts as a failed attempt if one is running.
  static void RecordRetry();
};

class GameStatsReporter {
 public:
  // How many levels are cleared.
  static void SyncMainProgress();
  static void ReportUseItem();
};
