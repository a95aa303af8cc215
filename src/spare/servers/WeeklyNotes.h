#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>

#include "account/AccountRecords.h"
#include "account/Rows.h"
#include "engine/data/Json.h"

// What the weekly league's server does with a player's row besides counting: it takes another name, and notes which
// season's end he has seen.
namespace weekly {

struct NotedRacer {
  std::string name;
  int score = 0;
  std::map<std::string, engine::Json> metaData;
};
BOOST_DESCRIBE_STRUCT(NotedRacer, (), (name, score, metaData))

struct NotedGroup {
  std::string rankingId;
  Rows<std::pair<std::string, NotedRacer>> leaderboard;  // by account
};
BOOST_DESCRIBE_STRUCT(NotedGroup, (), (rankingId, leaderboard))

// The player's group of the running season. Whoever has none yet joins one, if he has a name.
Task<std::optional<NotedGroup>> CurrentGroup(std::string myName);
// That of the season before; with nobody in it for whoever took no part.
Task<std::optional<NotedGroup>> LastGroup();

// All give the group as it stands then, or nothing.
Task<std::optional<NotedGroup>> AddScore(std::string rankingId, int score);
Task<std::optional<NotedGroup>> ChangeName(std::string rankingId, std::string name);
Task<std::optional<NotedGroup>> UpdateGroup(std::string rankingId);

// Whether the player has still to see how the last season ended; nothing for whoever is not in the group.
std::optional<bool> NeedToShowLastSeason(const NotedGroup& current, const std::string& lastRankingId);
Task<std::optional<NotedGroup>> CompleteShowLastSeason(NotedGroup current, std::string lastRankingId);

}  // namespace weekly
