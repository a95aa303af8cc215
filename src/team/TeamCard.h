#pragma once

#include <boost/describe.hpp>

#include "team/TeamRecords.h"

// Where a team's card was opened; the reports name it.
enum class TeamInfoPopupOpenSite : int {
  ByTeams,
  BySearch,
  MyTeam,
  LeaderboardScene,
  StarRushBoard,
  ChampionsLeagueBoard,
  ByCorletBattle
};
BOOST_DESCRIBE_ENUM(TeamInfoPopupOpenSite, ByTeams, BySearch, MyTeam, LeaderboardScene, StarRushBoard,
                    ChampionsLeagueBoard, ByCorletBattle)

// What came of it: the player has asked a closed team, or belongs to this one now.
enum class JOIN_TYPE : int { NONE, PENDING, JOIN };

// A team with its members, and what the player may do there. Whoever knows only its id asks TeamActs::OpenCard.
struct TeamCardQuestion {
  using Answer = JOIN_TYPE;
  const char* screen = "TeamInfoPopupNew";
  Team team;
  TeamInfoPopupOpenSite whereOpen = TeamInfoPopupOpenSite::ByTeams;
};
