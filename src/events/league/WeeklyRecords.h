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

// What the game and the server of the weekly league say to each other, as JSON.

struct WeeklyRanking {
  std::string rankingId;
  int seasonNumber = 0;
  RewardsByPlace rewardInfo;
  engine::Date startTime, endTime;
};
BOOST_DESCRIBE_STRUCT(WeeklyRanking, (), (rankingId, seasonNumber, rewardInfo, startTime, endTime))

// Without a score or a rank it is nobody's.
struct WeeklyRacer {
  std::string name;
  std::optional<int> score, rank;
  RankedPlayerData metaData;
};
BOOST_DESCRIBE_STRUCT(WeeklyRacer, (), (name, score, rank, metaData))

struct WeeklyGroup {
  std::string rankingId;
  Rows<std::pair<std::string, WeeklyRacer>> leaderboard;  // by account
};
BOOST_DESCRIBE_STRUCT(WeeklyGroup, (), (rankingId, leaderboard))

struct WeeklyReward {
  std::string rankingId;
  std::map<std::string, int> reward;
};
BOOST_DESCRIBE_STRUCT(WeeklyReward, (), (rankingId, reward))

// ---- questions ----

struct WeeklyRegisterRequest {
  std::string deviceId, rankingId, name;
};
BOOST_DESCRIBE_STRUCT(WeeklyRegisterRequest, (), (deviceId, rankingId, name))

struct WeeklyRankingRequest {
  std::string deviceId;
  bool isLastSeason = false;
};
BOOST_DESCRIBE_STRUCT(WeeklyRankingRequest, (), (deviceId, isLastSeason))

struct WeeklyScoreRequest {
  std::string deviceId, rankingId;
  int score = 0;  // comes on top of what the server has
};
BOOST_DESCRIBE_STRUCT(WeeklyScoreRequest, (), (deviceId, rankingId, score))

struct WeeklyReceiveRequest {
  std::string deviceId;
  std::vector<std::string> rankingIds;
};
BOOST_DESCRIBE_STRUCT(WeeklyReceiveRequest, (), (deviceId, rankingIds))

// ---- answers ----

struct WeeklyGroupResponse : TSBSResponse {
  std::optional<WeeklyGroup> group;
};
BOOST_DESCRIBE_STRUCT(WeeklyGroupResponse, (TSBSResponse), (group))

struct WeeklyRankingResponse : TSBSResponse {
  std::optional<WeeklyRanking> ranking;
  std::optional<WeeklyGroup> group;  // the player's, if there is one
};
BOOST_DESCRIBE_STRUCT(WeeklyRankingResponse, (TSBSResponse), (ranking, group))

struct WeeklyRewardsResponse : TSBSResponse {
  Rows<WeeklyReward> rewards;  // that wait
  Rows<WeeklyGroup> groups;    // in which they were won
};
BOOST_DESCRIBE_STRUCT(WeeklyRewardsResponse, (TSBSResponse), (rewards, groups))
