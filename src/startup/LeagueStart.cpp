/*
 * Connects the champions league to won levels, to the log and to the reward sources. The three
 * functions ask the manager whenever they are called, so a season that comes or goes later needs
 * no new registration.
 */
#include "startup/LeagueStart.h"

#include <fmt/format.h>

#include "gamelog/LogHelper.h"
#include "ranking/ChampionsLeagueManager.h"
#include "rewards/RewardSources.h"
#include "session/LevelWon.h"

static std::string LevelText() {
  const ChampionsLeagueManager& league = ChampionsLeagueManager::Instance();
  // With season "7", targetLevel 4 and level 2 this gives "7_5_3"; without a season, "_5_3".
  return fmt::format("{}_{}_{}", league.season ? league.season->id : "", league.targetLevel + 1, league.level + 1);
}

static std::optional<RewardSources::League> Season() {
  const ChampionsLeagueManager& league = ChampionsLeagueManager::Instance();
  if (!league.season) return std::nullopt;
  const auto& [id, start, end, enterableLevel] = *league.season;
  // Without a table the season is passed on with no end.
  return RewardSources::League{enterableLevel, start, league.hasTable ? std::optional(end) : std::nullopt};
}

static void AddTrophy(LevelWon& won) {
  if (won.isLeague) won.finds.push_back({"trophy"});
}

void StartLeague() {
  OnLevelWon().Add(AddTrophy);
  LogHelper::leagueLevelText() = LevelText;
  RewardSources::Current().league = Season;
}
