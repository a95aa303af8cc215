/*
 * Holds the records of the star rush's questions and answers, each described to Boost.Describe so
 * that its fields can be found by name. A member missing from its description stays invisible to
 * code that goes by it, so the two must change together. Answers derive from TSBSResponse and name
 * it as their base, which brings its described fields along.
 */
#pragma once

#include <boost/describe.hpp>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "account/AccountRecords.h"
#include "account/Rows.h"
#include "engine/data/Date.h"
#include "ranking/MarvaneRecords.h"
#include "ranking/RaceRecords.h"

// What the game and the server of the star rush say to each other, as JSON. Its tables are objects whose order is the
// ranking; a key is the player's name up to its first "|".

struct LeaderboardValue {
  std::string userId;
  int score = 0;
  RankedPlayerData metaData;
};
BOOST_DESCRIBE_STRUCT(LeaderboardValue, (), (userId, score, metaData))

using RushTable = Rows<std::pair<std::string, LeaderboardValue>>;

// One season of a ranking. The rankingId alone does not tell seasons apart, so RushService joins
// it with seasonNumber to match a GroupDocument.
struct RankingDocument {
  std::string rankingId;
  int seasonNumber = 0;
  std::string rankingType;  // "rush"
  RewardsByPlace rewardInfo;
  // The key is the tier as text, such as "3".
  std::map<std::string, int> groupSizeInfo;  // by tier
  // The highest level of each tier, lowest tier first: with 20, 50, 100 a player of level 99
  // belongs to tier 3.
  std::vector<int> tierClassificationInfo;
  engine::Date endTime, lastTimeToJoin;
  bool isAlive = false, isJoinable = false;
};
BOOST_DESCRIBE_STRUCT(RankingDocument, (),
                      (rankingId, seasonNumber, rankingType, rewardInfo, groupSizeInfo, tierClassificationInfo, endTime,
                       lastTimeToJoin, isAlive, isJoinable))

struct GroupDocument {
  std::string rankingId;
  int seasonNumber = 0;
  RushTable leaderboard;
  bool isOver = false;
};
BOOST_DESCRIBE_STRUCT(GroupDocument, (), (rankingId, seasonNumber, leaderboard, isOver))

// ---- questions ----

struct RegisterParam {
  std::string deviceId, rankingId, tier, name;
};
BOOST_DESCRIBE_STRUCT(RegisterParam, (), (deviceId, rankingId, tier, name))

struct SubmitParam {
  std::string deviceId, rankingId, name;
  int score = 0;  // all of the season
};
BOOST_DESCRIBE_STRUCT(SubmitParam, (), (deviceId, rankingId, name, score))

// ---- answers ----

struct GetRankingsResult : TSBSResponse {
  std::optional<Rows<RankingDocument>> rankings;
};
BOOST_DESCRIBE_STRUCT(GetRankingsResult, (TSBSResponse), (rankings))

struct GetRankingDocumentsResult : TSBSResponse {
  // Optional, because a missing list and an empty one differ: RushService::Look gives up on the
  // first and accepts the second.
  std::optional<Rows<RankingDocument>> rankings;
  std::optional<Rows<GroupDocument>> groups;  // the player's
};
BOOST_DESCRIBE_STRUCT(GetRankingDocumentsResult, (TSBSResponse), (rankings, groups))

struct RegisterResult : TSBSResponse {
  RushTable rankingGroup;
  bool isOver = false;
};
BOOST_DESCRIBE_STRUCT(RegisterResult, (TSBSResponse), (rankingGroup, isOver))

struct SubmitResult : TSBSResponse {
  RushTable rankings;
  bool isOver = false;
};
BOOST_DESCRIBE_STRUCT(SubmitResult, (TSBSResponse), (rankings, isOver))

struct ReceiveRewardResponse : TSBSResponse {
  std::map<std::string, int> reward;
};
BOOST_DESCRIBE_STRUCT(ReceiveRewardResponse, (TSBSResponse), (reward))
