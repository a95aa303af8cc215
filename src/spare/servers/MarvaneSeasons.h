/*
 * These records hold what goes to and comes back from the "marvane" section of the JSON service.
 * Each question type has a matching Request constant that ties it to its path and answer type, and
 * Ask sends a filled question along that path. The BOOST_DESCRIBE_STRUCT lines name the fields for
 * code that walks a record by its description, so a new field has to be added there too or that
 * code does not see it.
 */
#pragma once

#include "account/JsonService.h"
#include "engine/data/Date.h"
#include "ranking/MarvaneRecords.h"

// What the leaderboards' server offers besides its lists: scores by seasons, and what others upload for a player or a
// team.
namespace marvane {

struct Season {
  std::string seasonId;
  int seasonNumber = 0;
  engine::Date startTime, endTime;
  bool isAlive = false;
};
BOOST_DESCRIBE_STRUCT(Season, (), (seasonId, seasonNumber, startTime, endTime, isAlive))

struct SeasonPlayer {
  // Optional, so that a row that says nothing about a ban differs from one that says false.
  std::string userId, seasonId, country, name;
  int score = 0;
  engine::Date scoreUpdatedAt;
  engine::Json metaData;
  std::optional<bool> banned;
};
BOOST_DESCRIBE_STRUCT(SeasonPlayer, (), (userId, seasonId, country, name, score, scoreUpdatedAt, metaData, banned))

// ---- questions ----

struct PlayersUpdateMetaDataRequest {
  std::vector<std::string> userIds;
  engine::Json metaData;
};
BOOST_DESCRIBE_STRUCT(PlayersUpdateMetaDataRequest, (), (userIds, metaData))

struct TeamsUpdateRequest {
  // None of these fields is optional: one that a caller does not set holds empty text or 0, which
  // cannot be told from a value set on purpose.
  std::string teamId, name;
  int score = 0, memberCount = 0;
  std::string country;
  engine::Json metaData;
};
BOOST_DESCRIBE_STRUCT(TeamsUpdateRequest, (), (teamId, name, score, memberCount, country, metaData))

struct SeasonRegisterRequest {
  std::string seasonId, country, name;
  engine::Json metaData;
};
BOOST_DESCRIBE_STRUCT(SeasonRegisterRequest, (), (seasonId, country, name, metaData))

struct SeasonGetLeaderBoardRequest {
  std::string seasonId, country;
};
BOOST_DESCRIBE_STRUCT(SeasonGetLeaderBoardRequest, (), (seasonId, country))

struct SeasonGetOngoingRequest {};
// Has no fields, but is still a described type of its own, so it goes through the same Ask as the
// others.
BOOST_DESCRIBE_STRUCT(SeasonGetOngoingRequest, (), ())

struct SeasonGetTopPlayerRequest {
  int count = 0;
};
BOOST_DESCRIBE_STRUCT(SeasonGetTopPlayerRequest, (), (count))

struct SeasonUpdateRequest {
  std::string seasonId, country, name;
  int score = 0;
  engine::Json metaData;
};
BOOST_DESCRIBE_STRUCT(SeasonUpdateRequest, (), (seasonId, country, name, score, metaData))

// ---- answers ----

struct SeasonRegisterResponse : TSBSResponse {
  SeasonPlayer player;
};
// The base is named in the middle list, so that a walk over the description can reach the
// inherited fields as well.
BOOST_DESCRIBE_STRUCT(SeasonRegisterResponse, (TSBSResponse), (player))

struct SeasonGetLeaderBoardResponse : TSBSResponse {
  // A row can be without a player, so test each one before reading it; the same goes for `player`.
  Rows<std::optional<SeasonPlayer>> global, local;
  std::optional<SeasonPlayer> player;
  int globalRank = 0, localRank = 0;
  bool isSeasonOver = false;
};
BOOST_DESCRIBE_STRUCT(SeasonGetLeaderBoardResponse, (TSBSResponse),
                      (global, local, player, globalRank, localRank, isSeasonOver))

struct SeasonGetOngoingResponse : TSBSResponse {
  // Check both before use: either may be absent even when the request itself went well.
  std::optional<Season> season;
  std::optional<SeasonPlayer> player;
  int remainingTime = 0;
};
BOOST_DESCRIBE_STRUCT(SeasonGetOngoingResponse, (TSBSResponse), (season, player, remainingTime))

struct SeasonGetTopPlayerResponse : TSBSResponse {
  Rows<std::optional<SeasonPlayer>> topPlayers;
};
BOOST_DESCRIBE_STRUCT(SeasonGetTopPlayerResponse, (TSBSResponse), (topPlayers))

// ---- what can be asked ----

// A request, its answer, and where it goes: co_await Ask(seasonUpdate, {.seasonId = "s7", .score = 12})
template <class Question, class Answer>
struct Request {
  // Question and Answer appear in no member. They are there for Ask to deduce from the constant.
  const char* path;
};
// Path and types must be changed together, as nothing else links them. The three updates answer
// with a bare TSBSResponse, so their callers learn how it went but get no record back.
inline constexpr Request<PlayersUpdateMetaDataRequest, TSBSResponse> playersUpdateMetaData{"/players/updateMetaData"};
inline constexpr Request<TeamsUpdateRequest, TSBSResponse> teamsUpdate{"/teams/update"};
inline constexpr Request<SeasonRegisterRequest, SeasonRegisterResponse> seasonRegister{"/season/register"};
inline constexpr Request<SeasonGetLeaderBoardRequest, SeasonGetLeaderBoardResponse> seasonGetLeaderBoard{
    "/season/getLeaderBoard"};
inline constexpr Request<SeasonGetOngoingRequest, SeasonGetOngoingResponse> seasonGetOngoing{
    "/season/getOngoingSeason"};
inline constexpr Request<SeasonGetTopPlayerRequest, SeasonGetTopPlayerResponse> seasonGetTopPlayer{
    "/season/getTopPlayer"};
inline constexpr Request<SeasonUpdateRequest, TSBSResponse> seasonUpdate{"/season/update"};

// type_identity_t keeps the second argument out of the deduction, so the request alone fixes both
// types. With seasonUpdate the braces fill a SeasonUpdateRequest and the reply carries a
// TSBSResponse; a question meant for another path does not compile.
template <class Question, class Answer>
Task<Reply<Answer>> Ask(const Request<Question, Answer>& request, const std::type_identity_t<Question>& question) {
  const JsonService server{.section = "marvane", .yes = JsonService::Yes::AnythingButFailure};
  return server.Ask<Answer>(request.path, question);
}

}  // namespace marvane
