#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <vector>

#include "account/AccountRecords.h"
#include "account/Rows.h"
#include "engine/data/Json.h"

// What the game and the leaderboards' server say to each other, as JSON. Lists are in the server's order, and a row
// that cannot be read keeps its place.

// ---- players ----

struct RankedTeamBadge {
  int badgeIndex = 0;  // that of the picture, from 1 on
};
BOOST_DESCRIBE_STRUCT(RankedTeamBadge, (), (badgeIndex))

struct RankedTeamInfo {
  std::string teamId, teamName;
  RankedTeamBadge metaData;
};
BOOST_DESCRIBE_STRUCT(RankedTeamInfo, (), (teamId, teamName, metaData))

struct RankedPlayerData {
  RankedTeamInfo teamInfo;  // of a player without a team it is empty

  // Some servers send it as a text. Whatever else stands there is no team, and costs nobody his place.
  void FromJson(const engine::Json& json) try {
    const engine::Json* team = json.IsObject() ? json.Find("teamInfo") : nullptr;
    if (team)
      engine::FromJson(team->IsText() ? engine::Json::Parse(team->AsText()) : *team, teamInfo, {.skipBad = true});
  } catch (const engine::JsonError&) {
  }
};
BOOST_DESCRIBE_STRUCT(RankedPlayerData, (), (teamInfo))

struct MedalCounts {
  int goldMedal = 0, silverMedal = 0, bronzeMedal = 0;
};
BOOST_DESCRIBE_STRUCT(MedalCounts, (), (goldMedal, silverMedal, bronzeMedal))

struct PlayerItemData {
  std::string userId, name;
  int score1 = 0, score2 = 0;  // all stars, and levels won
  std::string country;
  RankedPlayerData metaData;
  MedalCounts commonInt;
};
BOOST_DESCRIBE_STRUCT(PlayerItemData, (), (userId, name, score1, score2, country, metaData, commonInt))

using RankedPlayers = Rows<std::optional<PlayerItemData>>;

struct PlayersListRequest {
  std::string country;
};
BOOST_DESCRIBE_STRUCT(PlayersListRequest, (), (country))

struct PlayersListResponse : TSBSResponse {
  RankedPlayers global, local;  // everybody, and those of the country
};
BOOST_DESCRIBE_STRUCT(PlayersListResponse, (TSBSResponse), (global, local))

struct PlayersFriendsRequest {
  std::vector<std::string> userIds;  // none: the server knows them
};
BOOST_DESCRIBE_STRUCT(PlayersFriendsRequest, (), (userIds))

struct PlayersFriendsResponse : TSBSResponse {
  RankedPlayers friends;
};
BOOST_DESCRIBE_STRUCT(PlayersFriendsResponse, (TSBSResponse), (friends))

struct PlayersUpdateRequest {
  std::string userId, name;
  int score1 = 0, score2 = 0;
  std::string country;
  engine::Json metaData;
};
BOOST_DESCRIBE_STRUCT(PlayersUpdateRequest, (), (userId, name, score1, score2, country, metaData))

// ---- teams ----

struct TeamItemData {
  std::string teamId, name;
  int score = 0, memberCount = 0;
  std::string country;
  RankedTeamBadge metaData;
};
BOOST_DESCRIBE_STRUCT(TeamItemData, (), (teamId, name, score, memberCount, country, metaData))

using RankedTeams = Rows<std::optional<TeamItemData>>;

struct TeamsListRequest {
  std::string country;
};
BOOST_DESCRIBE_STRUCT(TeamsListRequest, (), (country))

struct TeamsListResponse : TSBSResponse {
  int capacity = 0;  // the most members that a team can have
  RankedTeams global, local;
};
BOOST_DESCRIBE_STRUCT(TeamsListResponse, (TSBSResponse), (capacity, global, local))
