/*
 * Reads and changes the player's group in the weekly ranking, including a note in the racer's
 * metaData of which past season was already shown. The public functions build a request and pass
 * it through Ask or straight to Send, which waits for the device to be ready and fills in its id.
 * To show a past season, get both groups, ask NeedToShowLastSeason, and afterwards store the mark
 * with CompleteShowLastSeason.
 */
#include "spare/servers/WeeklyNotes.h"

#include <algorithm>

#include "account/JsonService.h"
#include "account/VantorHelper.h"
#include "events/league/WeeklyRecords.h"
#include "events/league/WeeklyService.h"

using weekly::NotedGroup;
using weekly::NotedRacer;

static constexpr const char* seenKey = "lastSeasonView";

namespace {

// What is left out stays as it is.
struct ChangeRequest {
  // A change of name or notes leaves the score at 0, which adds nothing.
  std::string deviceId, rankingId;
  int score = 0;  // comes on top
  std::optional<std::string> name = {};
  std::optional<std::map<std::string, std::string>> metaData = {};
};
BOOST_DESCRIBE_STRUCT(ChangeRequest, (), (deviceId, rankingId, score, name, metaData))

struct GroupResponse : TSBSResponse {
  std::optional<NotedGroup> group;
};
BOOST_DESCRIBE_STRUCT(GroupResponse, (TSBSResponse), (group))

struct SeasonResponse : GroupResponse {
  std::optional<WeeklyRanking> ranking;
};
BOOST_DESCRIBE_STRUCT(SeasonResponse, (GroupResponse), (ranking))

// The server must know the device before it is asked for anything else.
struct Device : WeeklyService {
  using RaceService::DeviceId;
  using RaceService::IsReady;

  // Created on first use and shared by the requests here. The using lines make the two inherited
  // members callable from outside the class.
  static Device& Current() {
    static Device device;
    return device;
  }
};

}  // namespace

// Request can be any type with a deviceId; it is taken by value and filled here, so callers leave
// that field empty.
template <class Response, class Request>
static Task<Reply<Response>> Send(std::string path, Request request) {
  if (!co_await Device::Current().IsReady()) co_return Reply<Response>::Failure();
  request.deviceId = Device::DeviceId();
  const JsonService server{"rankel"};
  co_return co_await server.Ask<Response>("/weekly/" + path, request);
}

template <class Request>
static Task<std::optional<NotedGroup>> Ask(std::string path, Request request) {
  // Without a ranking there is nothing to ask about, so no request goes out. The caller sees the
  // same nullopt as for a failure or a reply without a group.
  if (request.rankingId.empty()) co_return std::nullopt;
  const auto reply = co_await Send<GroupResponse>(std::move(path), std::move(request));
  co_return reply ? reply->group : std::nullopt;
}
static Task<std::optional<NotedGroup>> Change(ChangeRequest request) {
  return Ask("updateGroupLeaderBoard", std::move(request));
}

Task<std::optional<NotedGroup>> weekly::CurrentGroup(std::string myName) {
  const auto season = co_await Send<SeasonResponse>("GetRankingAndUserGroup", WeeklyRankingRequest{});
  if (!season || !season->ranking) co_return std::nullopt;
  // An empty name means just looking: the player is not registered. With a name, a player without
  // a group is entered in the ranking just told.
  if (season->group || myName.empty()) co_return season->group;
  co_return co_await Ask("register", WeeklyRegisterRequest{.rankingId = season->ranking->rankingId, .name = myName});
}
Task<std::optional<NotedGroup>> weekly::LastGroup() {
  const auto season =
      co_await Send<SeasonResponse>("GetRankingAndUserGroup", WeeklyRankingRequest{.isLastSeason = true});
  if (!season || !season->ranking) co_return std::nullopt;
  // A season without a group for the player still yields its rankingId, with the other fields at
  // their defaults. That differs from nullopt, where no ranking was learned.
  co_return season->group.value_or(NotedGroup{.rankingId = season->ranking->rankingId});
}

Task<std::optional<NotedGroup>> weekly::AddScore(std::string rankingId, int score) {
  return Change({.rankingId = std::move(rankingId), .score = score});
}
Task<std::optional<NotedGroup>> weekly::ChangeName(std::string rankingId, std::string name) {
  return Change({.rankingId = std::move(rankingId), .name = std::move(name)});
}
Task<std::optional<NotedGroup>> weekly::UpdateGroup(std::string rankingId) {
  return Ask("GetMyGroup", RaceRanking{.rankingId = std::move(rankingId)});
}

// Points into `group`, which must outlive the result.
static const NotedRacer* MeIn(const NotedGroup& group) {
  const auto me = std::ranges::find(group.leaderboard, VantorHelper::UserId().value_or(""),
                                    &std::pair<std::string, NotedRacer>::first);
  return me == group.leaderboard.end() ? nullptr : &me->second;
}

// Nothing means it cannot be told: the player is not in the group or there is no last ranking.
// With last ranking "w11", a mark of "w11" gives false; "w10", a missing mark or one that is not
// text gives true.
std::optional<bool> weekly::NeedToShowLastSeason(const NotedGroup& current, const std::string& lastRankingId) {
  const NotedRacer* me = MeIn(current);
  if (!me || lastRankingId.empty()) return std::nullopt;
  const auto seen = me->metaData.find(seenKey);
  return seen == me->metaData.end() || !seen->second.IsText() || seen->second.AsText() != lastRankingId;
}

// Both arguments are taken by value, so they live on in the coroutine and `me` stays valid while
// it runs.
Task<std::optional<NotedGroup>> weekly::CompleteShowLastSeason(NotedGroup current, std::string lastRankingId) {
  const NotedRacer* me = MeIn(current);
  if (!me || lastRankingId.empty()) co_return std::nullopt;
  std::map<std::string, std::string> notes;  // without what the server says there by itself
  // The other notes go along with the mark in one map of texts, so a note of another kind is
  // turned into text first.
  for (const auto& [key, note] : me->metaData)
    if (key != "deviceId" && key != "teamInfo") notes[key] = note.IsText() ? note.AsText() : note.Text();
  // Set after the loop, so it replaces an older mark copied there.
  notes[seenKey] = lastRankingId;
  // The mark for the last season is stored in the current ranking, where NeedToShowLastSeason
  // looks for it.
  co_return co_await Change({.rankingId = current.rankingId, .metaData = std::move(notes)});
}
