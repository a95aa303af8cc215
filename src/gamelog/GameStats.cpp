/*
 * Reports achievements, the number of cleared levels and the results of attempts to Game Center,
 * and keeps streak and day counts in the preferences. An attempt runs from BeginAttempt to one of
 * the Finish calls, and the isActive flag between them decides whether leaving counts as a
 * failure. The streak is stored and outlives a restart, while the flags belong to the running
 * World.
 */
#include "gamelog/GameStats.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdint>
#include <utility>

#include "engine/data/EnumName.h"
#include "foundation/Host.h"
#include "foundation/TSNLogger.h"
#include "platform/GameCenterClient.h"
#include "platform/PlayerPrefsUtil.h"
#include "player/Root.h"

using engine::Preferences;
using GameCenter::Client;
using GameCenter::GameStatsRecordResult;

// Counts the isClear flags rather than taking the highest level, so a gap among the cleared levels
// does not count as cleared.
static int ClearedLevelCount() {
  auto& levels = Root::Data().levelData;
  return static_cast<int>(std::ranges::count_if(levels, [](auto& level) { return level.record().isClear; }));
}

// ---- achievements ----

void GameCenterAchievementReporter::ReportLevelClear() try {
  static constexpr std::pair<int, const char*> achievements[]{
      {5, "achievementNovice"},  {10, "achievementBeginner"},    {15, "achievementApprentice"},
      {20, "achievementAdept"},  {25, "achievementSolver"},      {30, "achievementExpert"},
      {35, "achievementMaster"}, {40, "achievementGrandmaster"}, {45, "achievementGenius"},
      {50, "achievementLegend"}};
  const int cleared = ClearedLevelCount();
  for (const auto& [levels, achievement] : achievements) {
    // With 12 levels cleared, the entries for 5 and 10 are due and the rest are skipped. The mark
    // is set in the callback, and only after a success, so a failed report is due again at the
    // next call.
    const std::string reportedKey = std::string("GC_ACH_REPORTED_") + achievement;
    if (levels > cleared || Preferences::GetInt(reportedKey) == 1) continue;
    Client::ReportAchievementProgress(achievement, 100, [reportedKey](bool success) {
      TSNLogger::Log(fmt::format("GameCenter achievement report: {} / success: {}", reportedKey, success));
      if (success) Preferences::SetInt(reportedKey, 1);
    });
  }
}
FAILS_WITH()

// ---- statistics ----

static void Check(GameStatsRecordResult result, const char* property) {
  using enum GameStatsRecordResult;
  if (result == InvalidEvent || result == QueueFull || result == FailedToRecord)
    TSNLogger::LogWarning(fmt::format("Game Stats recording failed: {}, {}", property, engine::NameOf(result)));
}

static void Record(const char* property, std::int64_t value = 1) {
  Check(Client::RecordGameStatsEvent({"progressActivity", {{property, value}}}), property);
}

void GameStatsReporter::SyncMainProgress() try {
  Check(Client::RecordGameStatsProgress(ClearedLevelCount()), "currentProgress");
}
FAILS_WITH()

void GameStatsReporter::ReportUseItem() { Record("use_item"); }

// ---- attempts ----

namespace {

// Levels cleared for the first time: in a row without a failure, and on one day.
struct Records {
  std::int64_t currentStreak = 0, bestStreak = 0;
  std::string day;
  std::int64_t dailyClears = 0;
};
BOOST_DESCRIBE_STRUCT(Records, (), (currentStreak, bestStreak, day, dailyClears))

constexpr const char* recordsKey = "GameStats.GameplayRecords.v1";

// Of this run of the program.
struct Attempts {
  bool isActive = false, isProgressSynced = false;
};
Attempts& Now() { return World::Current().Own<Attempts>(); }

Records Load() {
  Records records = PlayerPrefsUtil::GetObject<Records>(recordsKey);
  // Brings stored values back into range. The streak is clamped first because the best is measured
  // against it: a streak of 4 beside a best of 2 gives a best of 4.
  records.currentStreak = std::max<std::int64_t>(records.currentStreak, 0);
  records.dailyClears = std::max<std::int64_t>(records.dailyClears, 0);
  records.bestStreak = std::max(records.bestStreak, records.currentStreak);
  return records;
}

}  // namespace

void GameStatsGameplayTracker::BeginAttempt() {
  Now().isActive = true;
  // The flag goes up before the call, so the sync is tried once per World, even if it fails.
  if (!std::exchange(Now().isProgressSynced, true)) GameStatsReporter::SyncMainProgress();
}

void GameStatsGameplayTracker::FinishAttemptCleared(bool isFirstClear) {
  // Taken down before the early return, so a repeated clear also ends the attempt and a later
  // FinishAttemptNotCleared has nothing to count.
  Now().isActive = false;
  if (!isFirstClear) return;
  Records records = Load();
  const std::string today = engine::Date::Today().Text("yyyy-MM-dd");
  // exchange stores today and hands back the old day: after 3 clears yesterday the count falls to
  // 0, and the next line makes it 1.
  if (std::exchange(records.day, today) != today) records.dailyClears = 0;
  ++records.dailyClears;
  // The streak grows before the comparison: 4 with a best of 4 gives 5 and 5, with a best of 7 the
  // best stays 7.
  records.bestStreak = std::max(records.bestStreak, ++records.currentStreak);
  PlayerPrefsUtil::SetObject(recordsKey, records);
  Record("clear_straight", records.bestStreak);
  Record("daily_clear_max", records.dailyClears);
}

void GameStatsGameplayTracker::FinishAttemptNotCleared() {
  // Reading and lowering the flag in one step lets only the first of several calls count as a
  // failure.
  if (!std::exchange(Now().isActive, false)) return;
  if (Records records = Load(); records.currentStreak != 0) {
    records.currentStreak = 0;
    PlayerPrefsUtil::SetObject(recordsKey, records);
  }
  Record("puzzle_fail");
}

void GameStatsGameplayTracker::RecordRetry() {
  FinishAttemptNotCleared();
  Record("puzzle_retry");
}
