/*
 * Books a won level and passes the result on. KeepStars comes first: outside the league it has
 * KeepWin mark the level and unlock the next, then updates the record and returns a LevelWon with
 * the stars from before and now. ReportWin and FillPiggyBank work from that value, because the
 * record itself already holds the new stars by then.
 */
#include "play/KeepWin.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "foundation/Guard.h"
#include "gamelog/GameStats.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "play/popups/LevelViews.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "presents/Present.h"
#include "presents/RewardBadges.h"
#include "puzzle/level/ScoreInfo.h"
#include "session/Course.h"
#include "utilities/UniversalUtility.h"
#include "wallet/Items.h"

using engine::Preferences;

// ---- records ----

static void PayStars(int count, const Occasion& where) {
  // With a full chest the stars are not paid, though the level's record still grows.
  if (!Present::IsStarChestFull()) Earn(where, {{Item::Stars, count}});
}

// Sets flags only, so a second call for the same level changes nothing more.
void KeepWin() {
  if (!Course::Current().keepsRecord) return;
  Data::Root& root = Root::Data();
  root.CurrentEntry().Change()->isClear = true;
  const int next = root.currentLevel.stage + 1;
  // Stages count from zero: if the last level number is 100, stage 98 unlocks 99, and stage 99 has
  // nothing to unlock.
  if (next >= PlannerBuild::LastLevelNumber()) return;
  root.levelData[static_cast<std::size_t>(next)].Change()->locked = false;
}

LevelWon KeepStars(const ScoreInfo& scoreInfo) {
  const int stage = Root::Data().currentLevel.stage;
  LevelWon won{.stage = stage, .number = Course::NumberOf(stage), .star = scoreInfo.star, .score = scoreInfo.score};
  // A league win pays for all its stars each time and leaves the level's record alone.
  if (Course::Current().isLeague) {
    won.isLeague = true;
    PayStars(won.star, Where::LeagueClear);
    return won;
  }
  KeepWin();
  const auto record = Root::Data().CurrentEntry().Change();
  // The old stars must be read before starCount grows below, or they would be lost to the reports
  // and the piggy bank.
  won.prevStar = record->starCount;
  if (won.NewStars() > 0) PayStars(won.NewStars(), Where::LevelClear);
  record->starCount += won.NewStars();
  record->bestScore = std::max(record->bestScore, won.score);
  return won;
}

// ---- reports ----

// Some levels are milestones, of which two services hear once.
static void ReportMilestone() {
  static constexpr std::array milestones{15, 25, 30, 50, 75, 80, 100, 150, 250};
  const int level = Root::Data().currentLevel.stage + 1;
  const std::string key = fmt::format("CLEAR_LV_{}", level);
  // A stored value other than 0 means the milestone was told before. For stage 14 the level is 15,
  // the key CLEAR_LV_15, and the events are fb_lv15 and af_lv15.
  if (std::ranges::find(milestones, level) == milestones.end() || Preferences::GetInt(key) != 0) return;
  // Stored before the events go out, so a failure while sending does not lead to a second report.
  Preferences::SetInt(key, 1);
  const std::string cloud = fmt::format("fb_lv{}", level), attribution = fmt::format("af_lv{}", level);
  AnalyticsHelper::LogEvent(cloud, ANALYTICS_TYPE::FIREBASE, {{cloud, "1"}});
  AnalyticsHelper::LogEvent(attribution, ANALYTICS_TYPE::APPSFLYER, {{attribution, "1"}});
}

static void ReportStatistics(bool isFirstWin) {
  GameStatsGameplayTracker::FinishAttemptCleared(isFirstWin);
  if (isFirstWin) GameStatsReporter::SyncMainProgress();
}

// Nobody keeps the others from hearing of it.
void ReportWin(const LevelWon& won) {
  UniversalUtility::InvokeSafely(GameCenterAchievementReporter::ReportLevelClear);
  // League wins count for the achievements above and for nothing below.
  if (won.isLeague) return;
  UniversalUtility::InvokeSafely([] { ActionEventManager::AddValue("AEO_LEVEL", 1); });
  UniversalUtility::InvokeSafely(RewardBadges::CheckBadges);
  // No stars before means a first win.
  UniversalUtility::InvokeSafely([&] { ReportStatistics(won.prevStar == 0); });
  UniversalUtility::InvokeSafely(ReportMilestone);
}

// ---- what new stars bring ----

int FillPiggyBank(const LevelWon& won) try {
  if (!PiggyBankEventSystem::IsOpenEvent() || PiggyBankEventSystem::IsFirstOpen()) return 0;
  // The coins depend on the stars before and now, and on whether the level is hard. Less than one
  // coin leaves the bank untouched, and the return value is just what was added.
  const int coins = PiggyBankEventSystem::GetRewardCoin(won.prevStar, won.star, IsHardLevel());
  if (coins < 1) return 0;
  PiggyBankEventSystem::GainPiggyBankCoin(coins);
  return coins;
}
FAILS_WITH(0)
