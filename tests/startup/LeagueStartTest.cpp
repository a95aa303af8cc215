/*
 * Checks that starting the league connects its season to the level log and to the reward sources,
 * which read the league's state anew at each call.
 */
#include "startup/LeagueStart.h"

#include <gtest/gtest.h>

#include "gamelog/LogHelper.h"
#include "ranking/ChampionsLeagueManager.h"
#include "rewards/RewardSources.h"
#include "session/Course.h"

TEST(LeagueStart, EventsAndRemindersFollowTheSeason) {
  const World world;
  StartLeague();
  EXPECT_FALSE(RewardSources::Current().league());

  ChampionsLeagueManager& league = ChampionsLeagueManager::Instance();
  const engine::Date start(2026, 8, 14), end(2026, 8, 21);
  league.season = {.id = "s7", .start = start, .end = end, .enterableLevel = 60};
  league.level = 2;
  league.targetLevel = 41;
  Course::SetLobby(Course::League());
  // Both levels are stored counting from zero: the target 41 is logged as 42 and the level 2 as 3.
  EXPECT_EQ(LogHelper::GetLevelLogText(), "000_CHAMPION/000_CHAMPION/s7_42_3");
  EXPECT_EQ(RewardSources::Current().league()->start, start);
  EXPECT_FALSE(RewardSources::Current().league()->end) << "the player has no table yet";
  league.hasTable = true;
  EXPECT_EQ(RewardSources::Current().league()->end, end);
}
