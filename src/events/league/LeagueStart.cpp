/*
 * Hooks the league into level wins, the log's level text, the reward sources and the course. The
 * functions handed over ask League() anew at each call, so they follow a season that changes
 * later.
 */
#include "events/league/LeagueStart.h"

#include <fmt/format.h>

#include "events/league/ChampionsLeague.h"
#include "events/league/PathEnd.h"
#include "gamelog/LogHelper.h"
#include "player/Root.h"
#include "session/Course.h"
#include "session/LevelWon.h"
#include "session/RewardSources.h"

static ChampionsLeague& League() { return LiveEvent::Get<ChampionsLeague>(); }

static std::string LevelText() {
  return fmt::format("{}_{}_{}", League().Season(), Root::Data().currentLevel.stage + 1, League().NextNumber());
}

static std::optional<RewardSources::League> Season() {
  const RaceSeason* season = League().CurrentSeason();
  if (!season || season->isOver || ChampionsLeague::IsLocked()) return std::nullopt;
  // The end is given only to those who have joined; others get just the start.
  return RewardSources::League{season->start, season->IsJoined() ? std::optional(season->end) : std::nullopt};
}

// A level may have been won after the end of its season.
static void AddTrophy(LevelWon& won) {
  if (won.isLeague && League().IsHome()) won.finds.push_back({"trophy"});
}

void StartLeague() {
  PathEnd::Start();
  OnLevelWon().Add(AddTrophy);
  LogHelper::leagueLevelText() = LevelText;
  RewardSources::Current().league = Season;
  Course::SetLeague([] { return League().NextStage(); }, [] { return League().NextNumber(); });
  // Comes after PathEnd::Start, since IsHome depends on the level at which the league opens.
  if (League().IsHome()) Course::SetLobby(Course::League());
}
