/*
 * Exchanges the player's and the team's leaderboard data with the server and gathers the answers
 * in one shared info. What is sent comes from userInfo and teamInfo, packed as dictionaries of
 * texts and numbers. RequestGetLeaderboardState brings the season, on which
 * UpdateLeaderboardUserData depends: without a season id it sends nothing. A request without an
 * answer leaves info as it was. The member helps are the exception, as they go straight to the
 * caller.
 */
#include "spare/servers/LeaderboardManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

#include "engine/data/Date.h"
#include "engine/data/Text.h"
#include "net/GameServer.h"
#include "net/ServiceAddress.h"
#include "spare/servers/Leaderboard.fbs.h"
#include "spare/servers/TextOf.h"
#include "time/TimerTypeImpl.h"

using engine::Date;
using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;

// ---- dictionaries ----

std::string InfoDictionary::Text(const std::string& key) const {
  const auto found = texts.find(key);
  // A missing key reads as an empty text, so callers cannot tell it from a key that holds one.
  return found == texts.end() ? "" : found->second;
}
int InfoDictionary::Number(const std::string& key) const {
  const auto found = numbers.find(key);
  // Likewise 0 stands for a missing number; Take relies on this when a dictionary lacks one of its
  // counts.
  return found == numbers.end() ? 0 : found->second;
}

// Of a key that comes twice the first counts, and one without a value is not there.
static InfoDictionary Read(const leaderboard::InfoDictionary* table) {
  InfoDictionary info;
  if (!table) return info;
  // Keys and values arrive as two parallel lists, either of which may be null. The loop stops at
  // the shorter: of three keys with two values, the third is dropped.
  if (table->str_keys() && table->str_values())
    for (flatbuffers::uoffset_t i = 0; i < std::min(table->str_keys()->size(), table->str_values()->size()); ++i)
      info.texts.emplace(table->str_keys()->Get(i)->str(), table->str_values()->Get(i)->str());
  if (table->int_keys() && table->int_values())
    for (flatbuffers::uoffset_t i = 0; i < std::min(table->int_keys()->size(), table->int_values()->size()); ++i)
      info.numbers.emplace(table->int_keys()->Get(i)->str(), table->int_values()->Get(i));
  return info;
}

static Offset<leaderboard::InfoDictionary> Write(const InfoDictionary& info, FlatBufferBuilder& builder) {
  std::vector<std::string> textKeys, texts, numberKeys;
  std::vector<int> numbers;
  // Key and value are appended in the same step, so both lists keep the same order and index i
  // joins them again on the other side.
  for (const auto& [key, text] : info.texts) textKeys.push_back(key), texts.push_back(text);
  for (const auto& [key, number] : info.numbers) numberKeys.push_back(key), numbers.push_back(number);
  // The four vectors are finished as arguments, before the table is begun; FlatBuffers does not
  // allow one to be built inside the other.
  return leaderboard::CreateInfoDictionary(builder, builder.CreateVectorOfStrings(textKeys),
                                           builder.CreateVectorOfStrings(texts),
                                           builder.CreateVectorOfStrings(numberKeys), builder.CreateVector(numbers));
}

// A season lasts three months. Its id holds its start, in milliseconds since 1970: "s_1704067200000".
std::string IndividualHallOfFameInfo::Period() const {
  // Without an underscore, find gives npos, and adding 1 wraps it to 0, which the next test
  // catches. In "s_1704067200000" the underscore is at 1 and the number starts at 2.
  const std::size_t number = seasonId.find('_') + 1;
  std::int64_t start = 0;
  // An id that ends with the underscore, or goes on with something other than a number, fails in
  // from_chars and also gives an empty text.
  if (number == 0 || std::from_chars(&seasonId[number], seasonId.data() + seasonId.size(), start).ec != std::errc())
    return "";
  const Date date = Date::FromUnixSeconds(start / 1000);
  // The start month plus two is the season's last: 1704067200000 is 1 January 2024, hence "Jan -
  // Mar 2024". The year is that of the start.
  return fmt::format("{} - {} {}", date.Text("MMM"), date.AddMonths(2).Text("MMM"), date.Text("yyyy"));
}

// The id is empty until an answer has brought a season, and one of only spaces counts as none.
bool LeaderboardInfo::HasData() const { return !engine::Trimmed(seasonUId).empty(); }

// ---- what the server says ----

// All that it says about the player and the team; what it leaves out stays.
static void Take(const leaderboard::InfoDictionary* user, const leaderboard::InfoDictionary* team, bool hasMedals,
                 LeaderboardInfo& info) {
  // Only a dictionary that is absent altogether leaves the old values. One that is present but
  // lacks a key sets that count to 0.
  if (user) {
    const InfoDictionary mine = Read(user);
    info.seasonHelpsCount = mine.Number("seasonHelps");
    // The reset request passes false, so the medals already known stay untouched by its answer.
    if (hasMedals) {
      info.goldMedalCount = mine.Number("goldMedal");
      info.silverMedalCount = mine.Number("silverMedal");
      info.bronzeMedalCount = mine.Number("bronzeMedal");
    }
  }
  if (team) info.teamSeasonHelpsCount = Read(team).Number("seasonHelps");
}

// A template because two unrelated response types carry the same four season fields. All four are
// overwritten together, so id and times belong to the same season.
template <class Response>
static void TakeSeason(const Response& response, LeaderboardInfo& info) {
  info.seasonUId = TextOf(response.season_id());
  info.startTime = response.start_time();
  info.endTime = response.end_time();
  info.nextStartTime = response.next_start_time();
}

// The builder is only borrowed. Callers keep it in their own coroutine and wait for the task
// there, so it outlives the request.
template <class Response, class Request>
static Task<GameServer::Reply<Response>> Ask(const char* operation, FlatBufferBuilder& builder,
                                             Offset<Request> request) {
  return GameServer::Ask<Response>(ServiceAddress("GameFunctionsUrl", std::string("leaderboard_v5/") + operation),
                                   builder, request);
}

// ---- the season, and what the server keeps of player and team ----

Task<> LeaderboardManager::RequestGetLeaderboardState() {
  if (!CanAsk()) co_return;
  FlatBufferBuilder builder;
  // Both dictionaries must be complete before the request table is started, and the request refers
  // to them by offset within the same builder.
  const auto user = Write(userInfo->GetInfo(false), builder), team = Write(teamInfo->GetInfo(false), builder);
  const auto request = leaderboard::CreateGetLeaderboardStateReqDirect(builder, "", userInfo->GetUserId().c_str(),
                                                                       teamInfo->GetTeamId().c_str(), user, team);
  const auto reply = co_await Ask<leaderboard::GetLeaderboardStateResp>("getLeaderboardState", builder, request);
  if (!reply) co_return;
  TakeSeason(*reply.operator->(), info);
  Take(reply->user_info(), reply->team_info(), true, info);
  // Set only after an answer, when the times in info are fresh. They are milliseconds and the date
  // wants seconds, hence the division by 1000.
  TimerManager& timers = TimerManager::Instance();
  timers.AddTimer(TimerTypeImpl::LeaderboardEnd, Date::FromUnixSeconds(info.endTime / 1000));
  timers.AddTimer(TimerTypeImpl::LeaderboardNextStart, Date::FromUnixSeconds(info.nextStartTime / 1000));
}

// The parameters are taken by value, so they live in the coroutine while it waits, even if the
// caller's own strings and dictionaries are gone by then.
Task<> LeaderboardManager::SaveInfo(std::string userId, std::string teamId, InfoDictionary user, InfoDictionary team) {
  FlatBufferBuilder builder;
  const auto userTable = Write(user, builder), teamTable = Write(team, builder);
  const auto request =
      leaderboard::CreateSaveInfoDictionaryReqDirect(builder, "", userId.c_str(), teamId.c_str(), userTable, teamTable);
  const auto reply = co_await Ask<leaderboard::SaveInfoDictionaryResp>("saveInfoDictionary", builder, request);
  if (reply) Take(reply->user_info(), reply->team_info(), true, info);
}

Task<> LeaderboardManager::RequestSaveInfoDictionary() {
  if (CanAsk())
    co_await SaveInfo(userInfo->GetUserId(), teamInfo->GetTeamId(), userInfo->GetInfo(false), teamInfo->GetInfo(false));
}

// Saves under the id of the removed member and not the player's own, with the dictionaries that
// both sources supply for this case.
Task<> LeaderboardManager::RequestKickMemberInfoDic(std::string kickMemberId) {
  if (CanAsk())
    co_await SaveInfo(kickMemberId, "", userInfo->GetInfoOfKickedMember(), teamInfo->GetInfoOfKickedMember());
}

// Score and member count come from the caller, while the dictionaries are asked for with true,
// unlike in the other requests.
Task<> LeaderboardManager::RequestResetInfoDictionary(std::int64_t teamScore, int teamMemberCount) {
  if (!CanAsk()) co_return;
  FlatBufferBuilder builder;
  const auto user = Write(userInfo->GetInfo(true), builder), team = Write(teamInfo->GetInfo(true), builder);
  const auto request = leaderboard::CreateResetInfoDictionaryReqDirect(builder, "", userInfo->GetUserId().c_str(),
                                                                       teamInfo->GetTeamId().c_str(), user, team,
                                                                       teamScore, teamMemberCount);
  const auto reply = co_await Ask<leaderboard::ResetInfoDictionaryResp>("resetInfoDictionary", builder, request);
  if (reply) Take(reply->user_info(), reply->team_info(), false, info);
}

Task<> LeaderboardManager::RequestSaveLeaderboardScore() {
  if (!CanAsk()) co_return;
  FlatBufferBuilder builder;
  const auto request = leaderboard::CreateSaveLeaderboardScoreReqDirect(
      builder, "", "", userInfo->GetUserScore(), userInfo->GetCountry().c_str(), teamInfo->GetTeamId().c_str(),
      teamInfo->GetTeamScore());
  const auto reply = co_await Ask<leaderboard::SaveLeaderboardScoreResp>("saveLeaderboardScore", builder, request);
  // Without an answer isSuccess keeps the value of an earlier request, so it tells of the last
  // score save that was answered.
  if (reply) info.isSuccess = reply->is_success();
}

Task<> LeaderboardManager::UpdateLeaderboardUserData() {
  if (!info.HasData()) co_return;
  // One after the other: the score is sent once the dictionaries have been answered or have
  // failed. A failure of the first does not hold back the second.
  co_await RequestSaveInfoDictionary();
  co_await RequestSaveLeaderboardScore();
}

// ---- lists ----

Task<> LeaderboardManager::GetLeaderboardGlobalTeamRank() {
  if (!CanAsk()) co_return;
  FlatBufferBuilder builder;
  const auto request = leaderboard::CreateGetLeaderboardTeamRankReqDirect(builder, "", teamInfo->GetTeamId().c_str());
  const auto reply = co_await Ask<leaderboard::GetLeaderboardTeamRankResp>("getLeaderboardTeamRank", builder, request);
  if (!reply) co_return;
  TakeSeason(*reply.operator->(), info);
  info.myTeamRank = reply->my_team_rank();
  // Replaced as a whole; if the server sends no dictionary for the team, Read returns an empty one
  // and the old entries are gone.
  info.myTeamRankInfo = Read(reply->my_team_rank_info());
  // Cleared only once an answer is there, so a failed request leaves the last list on show, and a
  // repeated one does not append the teams twice.
  info.teamRankInfo.clear();
  if (reply->rank_info() && reply->rank_info()->team_list())
    for (const auto* team : *reply->rank_info()->team_list()) info.teamRankInfo.push_back(Read(team));
}

Task<> LeaderboardManager::GetLeaderboardIndividualHallOfFame() {
  if (!CanAsk()) co_return;
  FlatBufferBuilder builder;
  const auto request =
      leaderboard::CreateGetLeaderboardIndividualHallOfFameReqDirect(builder, "", userInfo->GetUserId().c_str());
  const auto reply = co_await Ask<leaderboard::GetLeaderboardIndividualHallOfFameResp>(
      "getLeaderboardIndividualHallOfFame", builder, request);
  if (!reply) co_return;
  // Like the team list, the seasons are replaced and not added to. An answer without a list
  // therefore leaves it empty.
  info.individualHallOfFameInfo.clear();
  if (reply->hall_of_fame_list() && reply->hall_of_fame_list()->hall_of_fame_list())
    for (const auto* season : *reply->hall_of_fame_list()->hall_of_fame_list())
      info.individualHallOfFameInfo.push_back({TextOf(season->season_id()), Read(season->gold_user()),
                                               Read(season->silver_user()), Read(season->bronze_user())});
}

// Hands its result back and leaves info alone. No answer and an answer without members both give
// an empty list, so callers cannot tell them apart.
Task<std::vector<MemberSeasonHelpInfo>> LeaderboardManager::GetMemberSeasonHelpsInfo(
    std::vector<std::string> memberList) {
  FlatBufferBuilder builder;
  // The id list is a table of its own, so it has to be finished before the request that refers to
  // it.
  const auto members = leaderboard::CreateUserIdList(builder, builder.CreateVectorOfStrings(memberList));
  const auto request = leaderboard::CreateGetMemberSeasonHelpsReqDirect(builder, "", members);
  const auto reply = co_await Ask<leaderboard::GetMemberSeasonHelpsResp>("getMemberSeasonHelps", builder, request);
  std::vector<MemberSeasonHelpInfo> helps;
  if (reply && reply->team_member_list() && reply->team_member_list()->member_list())
    for (const auto* member : *reply->team_member_list()->member_list())
      helps.push_back({TextOf(member->user_id()), member->season_helps()});
  co_return helps;
}
