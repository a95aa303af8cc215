#pragma once

#include <boost/describe.hpp>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "account/AccountRecords.h"
#include "account/JsonService.h"
#include "account/Rows.h"
#include "engine/data/Date.h"

// What the game and the server of the team's events say to each other, as JSON. Chest and battle share its paths; which
// of them is meant, the event's id tells.
namespace TeamEventServer {

inline constexpr JsonService chest{"corletchest"}, battle{"corletbattle"};

inline constexpr const char *getOngoing = "/events/getOngoing", *join = "/events/join",
                            *clickBadge = "/events/member/clickBadge", *clickBattle = "/events/teams/clickBattle",
                            *updatePoint = "/events/member/updatePoint", *getReward = "/events/member/getReward",
                            *getContributionReward = "/events/member/getContributionReward",
                            *completeEvent = "/events/member/completeEvent", *titles = "/events/member/titles";

// Two refusals that say nothing of the player.
inline constexpr const char *serverError = "Server Error", *noSuchTeam = "event team not found";

}  // namespace TeamEventServer

// ---- questions ----

struct GetOngoingRequest {};
BOOST_DESCRIBE_STRUCT(GetOngoingRequest, (), ())

// "clickBadge" and "clickBattle": how a team stands in an event.
struct TeamInEventRequest {
  std::string eventId, teamId;
};
BOOST_DESCRIBE_STRUCT(TeamInEventRequest, (), (eventId, teamId))

struct EventsJoinRequest {
  std::string teamId, eventId, tier;
};
BOOST_DESCRIBE_STRUCT(EventsJoinRequest, (), (teamId, eventId, tier))

struct UpdatePointRequest {
  std::string eventId, teamId;
  int point = 0;
};
BOOST_DESCRIBE_STRUCT(UpdatePointRequest, (), (eventId, teamId, point))

struct GetRewardRequest {
  std::string eventId, teamId;
  int tier = 0;
  std::string reward;
};
BOOST_DESCRIBE_STRUCT(GetRewardRequest, (), (eventId, teamId, tier, reward))

// The battle knows no tier.
struct GetBattleRewardRequest {
  std::string teamId, eventId, reward;
};
BOOST_DESCRIBE_STRUCT(GetBattleRewardRequest, (), (teamId, eventId, reward))

struct GetContributionRewardRequest {
  std::string teamId, eventId, ranking;
};
BOOST_DESCRIBE_STRUCT(GetContributionRewardRequest, (), (teamId, eventId, ranking))

struct CompleteEventRequest {
  std::string teamId, eventId;
};
BOOST_DESCRIBE_STRUCT(CompleteEventRequest, (), (teamId, eventId))

// In a battle also for a member whom his leader has removed.
struct CompleteBattleRequest {
  std::string teamId, eventId, targetUserId;
};
BOOST_DESCRIBE_STRUCT(CompleteBattleRequest, (), (teamId, eventId, targetUserId))

struct GetMemberTitlesRequest {
  std::string teamId;
};
BOOST_DESCRIBE_STRUCT(GetMemberTitlesRequest, (), (teamId))

// ---- how things stand ----

// An event that is over, and of which the player has still to take something.
struct UnrewardedEvent {
  std::string eventId, teamId, eventType;  // "chest" or "battle"
  engine::Date createdAt;
};
BOOST_DESCRIBE_STRUCT(UnrewardedEvent, (), (eventId, teamId, eventType, createdAt))

// From which sums on a team belongs to the next group.
struct EventTiers {
  std::map<std::string, int> level, memberCount;
};
BOOST_DESCRIBE_STRUCT(EventTiers, (), (level, memberCount))

struct OngoingEvent {
  std::string _id;
  engine::Date startTime, endTime;
  std::optional<engine::Date> lastJoinTime;  // without it, until the end
  bool isAlive = false;
  EventTiers tierInfo;

  engine::Date JoinableUntil() const { return lastJoinTime.value_or(endTime); }
};
BOOST_DESCRIBE_STRUCT(OngoingEvent, (), (_id, startTime, endTime, lastJoinTime, isAlive, tierInfo))

struct OngoingEvents {
  std::optional<OngoingEvent> chest, battle;
};
BOOST_DESCRIBE_STRUCT(OngoingEvents, (), (chest, battle))

struct GetOngoingResponse : TSBSResponse {
  Rows<UnrewardedEvent> unrewarded;
  OngoingEvents events;
};
BOOST_DESCRIBE_STRUCT(GetOngoingResponse, (TSBSResponse), (unrewarded, events))

// ---- a team's chest ----

// Goods are written as "lumicoin:100|item_drill:1".
struct ChestReward {
  std::string item;
  int goal = 0;
  bool opened = false, rewarded = false;
};
BOOST_DESCRIBE_STRUCT(ChestReward, (), (item, goal, opened, rewarded))

using ChestsByTier = std::map<std::string, std::map<std::string, ChestReward>>;
using RewardsByRank = std::map<std::string, ChestReward>;

struct ChestTeam {
  std::string teamId, name;
  int point = 0;
  ChestsByTier rewardInfo;
  RewardsByRank contributionRewardInfo;
  std::map<std::string, std::string> metaData;
};
BOOST_DESCRIBE_STRUCT(ChestTeam, (), (teamId, name, point, rewardInfo, contributionRewardInfo, metaData))

struct EventMember {
  std::string userId, name;
  int point = 0;
  engine::Date pointUpdatedAt;
  bool eventStatus = false;
};
BOOST_DESCRIBE_STRUCT(EventMember, (), (userId, name, point, pointUpdatedAt, eventStatus))

struct ClickBadgeResponse : TSBSResponse {
  ChestTeam team;
  Rows<EventMember> members;
  std::map<std::string, ChestsByTier> myrewardInfo;  // by team: what the player has taken in this event
  RewardsByRank myContributionRewardInfo;
};
BOOST_DESCRIBE_STRUCT(ClickBadgeResponse, (TSBSResponse), (team, members, myrewardInfo, myContributionRewardInfo))

// ---- a team's battle ----

struct BattleTeam {
  std::string teamId, name;
  int point = 0;
  std::map<std::string, engine::Json> metaData;
};
BOOST_DESCRIBE_STRUCT(BattleTeam, (), (teamId, name, point, metaData))

struct BattleGroup {
  RewardsByRank rewardInfo;
  Rows<BattleTeam> teams;  // best first
};
BOOST_DESCRIBE_STRUCT(BattleGroup, (), (rewardInfo, teams))

struct BattleMyTeam {
  RewardsByRank contributionRewardInfo;
  Rows<EventMember> members;
};
BOOST_DESCRIBE_STRUCT(BattleMyTeam, (), (contributionRewardInfo, members))

struct ClickBattleResponse : TSBSResponse {
  BattleGroup battle;
  BattleMyTeam myTeam;
  std::optional<ChestReward> myRewardInfo;
};
BOOST_DESCRIBE_STRUCT(ClickBattleResponse, (TSBSResponse), (battle, myTeam, myRewardInfo))

// A place of honour among a team's members.
struct MemberTitle {
  std::string userId;
  int rank = 0;
};
BOOST_DESCRIBE_STRUCT(MemberTitle, (), (userId, rank))

struct GetMemberTitlesResponse : TSBSResponse {
  Rows<MemberTitle> titles;
};
BOOST_DESCRIBE_STRUCT(GetMemberTitlesResponse, (TSBSResponse), (titles))
