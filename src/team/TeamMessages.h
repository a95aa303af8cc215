/*
 * Plain records for the questions to the team server and its answers, with the fixed words that
 * some of their text fields hold. TeamDBController fills the questions and hands them to Ask with
 * a row of TeamRequests; the answers derive from TSBSResponse. Boost's descriptions list the
 * members by name for generic code, so a new field must also be entered there, and renaming one
 * changes the name that such code sees.
 */
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "account/AccountRecords.h"
#include "account/Rows.h"
#include "engine/data/Date.h"

// What the game and the team server say to each other, as JSON.

namespace TeamWords {
// Values of the type fields. A closed team is called "Private" there, not "Closed".
inline constexpr const char *Open = "Open", *Closed = "Private";
inline constexpr const char *Leader = "Leader", *CoLeader = "Co-Leader", *Member = "Member", *Awaiting = "Awaiting";
// Values of deleteType: the same request serves a player who leaves, with his own id, and one who
// is kicked, with the id of that member.
inline constexpr const char *Leave = "Leave", *Kick = "Kick";
}  // namespace TeamWords

// ---- questions ----

struct TeamListRequest {
  // An empty search gives the plain list of a country: GetTeamListAsync goes through
  // SearchTeamAsync with "".
  std::string country, search;
};
BOOST_DESCRIBE_STRUCT(TeamListRequest, (), (country, search))

struct TeamCreateRequest {
  std::string userName, country, name, description, type;
  // score1 carries the player's level and score2 his crowns, here and in the requests for members.
  int requiredLevel = 0, score1 = 0, score2 = 0;
  std::string accessToken;
  std::map<std::string, std::string> metaData;
};
BOOST_DESCRIBE_STRUCT(TeamCreateRequest, (),
                      (userName, country, name, description, type, requiredLevel, score1, score2, accessToken,
                       metaData))

struct TeamUpdateRequest {
  // Neither name nor country is here, so an edit leaves both as they were.
  std::string teamId, description, type;
  int requiredLevel = 0;
  std::string accessToken;
  std::map<std::string, std::string> metaData;
};
BOOST_DESCRIBE_STRUCT(TeamUpdateRequest, (), (teamId, description, type, requiredLevel, accessToken, metaData))

struct TeamReadInfoRequest {
  std::string teamId;
};
BOOST_DESCRIBE_STRUCT(TeamReadInfoRequest, (), (teamId))

struct TeamMemberCreateRequest {
  // The name is the player's, not the team's.
  std::string teamId, name;
  int score1 = 0, score2 = 0;
  std::string accessToken;
};
BOOST_DESCRIBE_STRUCT(TeamMemberCreateRequest, (), (teamId, name, score1, score2, accessToken))

struct TeamMemberScoreUpdateRequest {
  // Carries the name along with the scores, so ChangeNameAsync uses it as well. Described fills it
  // by position: keep the order of the fields.
  std::string targetUserId, userName, teamId;
  int score1 = 0, score2 = 0;
  std::string accessToken;
};
BOOST_DESCRIBE_STRUCT(TeamMemberScoreUpdateRequest, (), (targetUserId, userName, teamId, score1, score2, accessToken))

struct TeamMemberRankUpdateRequest {
  // SetRank fills these by position, and as all four are strings the compiler would not notice a
  // changed order.
  std::string targetUserId, teamId, rank, accessToken;
};
BOOST_DESCRIBE_STRUCT(TeamMemberRankUpdateRequest, (), (targetUserId, teamId, rank, accessToken))

struct TeamMemberMetaDataUpdateRequest {
  std::string targetUserId, teamId;
  std::map<std::string, std::string> metaData;
};
BOOST_DESCRIBE_STRUCT(TeamMemberMetaDataUpdateRequest, (), (targetUserId, teamId, metaData))

struct TeamMemberDeleteRequest {
  std::string targetUserId, teamId, deleteType, accessToken;
};
BOOST_DESCRIBE_STRUCT(TeamMemberDeleteRequest, (), (targetUserId, teamId, deleteType, accessToken))

// Whose record is read, the headers tell.
struct MyTeamMemberReadRequest {};
// Described though it is empty, as generic code can recognise a type by its description.
BOOST_DESCRIBE_STRUCT(MyTeamMemberReadRequest, (), ())

struct RefuseJoinRequest {
  std::string targetUserId, teamId;
};
BOOST_DESCRIBE_STRUCT(RefuseJoinRequest, (), (targetUserId, teamId))

struct GetTeamByUIdRequest {
  std::string TeamUId;
};
BOOST_DESCRIBE_STRUCT(GetTeamByUIdRequest, (), (TeamUId))

struct TeamChangeLeaderRequest {
  std::string TeamUId, UserUId;
};
BOOST_DESCRIBE_STRUCT(TeamChangeLeaderRequest, (), (TeamUId, UserUId))

// ---- answers ----

struct TeamData {
  // The team's own id is _id here, while members and requests name it teamId.
  std::string _id, name, country;
  int requiredLevel = 0;
  std::string type;
  // The blacklist holds ids of players; SearchTeamAsync leaves out teams that list the player
  // there.
  std::vector<std::string> members, blacklist;
  std::map<std::string, std::string> metaData;
  std::string description;
};
BOOST_DESCRIBE_STRUCT(TeamData, (),
                      (_id, name, country, requiredLevel, type, members, blacklist, metaData, description))

struct TeamMemberData {
  std::string teamId, userID, name, rank;
  int score1 = 0, score2 = 0;
  std::map<std::string, std::string> metaData;
  std::map<std::string, int> commonInt;
  std::map<std::string, float> commonFloat;
  std::map<std::string, std::string> commonString;
  std::vector<std::string> waitingTeams;
};
BOOST_DESCRIBE_STRUCT(TeamMemberData, (),
                      (teamId, userID, name, rank, score1, score2, metaData, commonInt, commonFloat, commonString,
                       waitingTeams))

struct TeamListResponse : TSBSResponse {
  // Stands once beside the teams, so it has to be handed to ToTeam with each of them.
  int capacity = 0;  // of each team
  Rows<TeamData> teams;
};
// The base is named in the second argument; without it the description would not lead to the
// members of TSBSResponse.
BOOST_DESCRIBE_STRUCT(TeamListResponse, (TSBSResponse), (capacity, teams))

struct TeamCreateResponse : TSBSResponse {
  // The id is all that comes back about the new team, so the rest has to be looked up.
  std::string teamId;
};
BOOST_DESCRIBE_STRUCT(TeamCreateResponse, (TSBSResponse), (teamId))

struct TeamReadInfoResponse : TSBSResponse {
  int capacity = 0;
  TeamData team;
  Rows<TeamMemberData> members;
};
BOOST_DESCRIBE_STRUCT(TeamReadInfoResponse, (TSBSResponse), (capacity, team, members))

struct TeamResponse : TSBSResponse {
  TeamData team;
};
BOOST_DESCRIBE_STRUCT(TeamResponse, (TSBSResponse), (team))

struct TeamMemberDeleteResponse : TSBSResponse {
  // Empty otherwise, and then LeaveTeamAsync says nothing about a new leader.
  std::string newLeaderName;  // when the leader has left
};
BOOST_DESCRIBE_STRUCT(TeamMemberDeleteResponse, (TSBSResponse), (newLeaderName))

struct TeamMemberReadInfoResponse : TSBSResponse {
  TeamMemberData member;
};
BOOST_DESCRIBE_STRUCT(TeamMemberReadInfoResponse, (TSBSResponse), (member))
