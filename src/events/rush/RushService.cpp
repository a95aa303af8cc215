/*
 * Asks the star rush's endpoints and turns their answers into RaceSeason values and prize answers.
 * Look pairs each season with the player's group by IdOf, while the later calls name the season to
 * the server by its ranking id alone. Lists, joining and scores go through the lenient
 * JsonService, prizes and confirmations through the strict one. Nothing is remembered between
 * calls.
 */
#include "events/rush/RushService.h"

#include <fmt/format.h>

#include <algorithm>

#include "account/JsonService.h"
#include "events/rush/RushRecords.h"
#include "ranking/MarvaneHelper.h"

// For lists and scores it takes anything but a failure for a yes.
static constexpr JsonService server{.section = "rankel", .yes = JsonService::Yes::AnythingButFailure};
// Prizes and confirmations go by the service's default test for a yes, not by the wider one above.
static constexpr JsonService strictServer{"rankel"};

// ---- what it says ----

static std::string IdOf(const auto& document) {
  // Works for both RankingDocument and GroupDocument, whose ids must come out alike to be matched:
  // "abc" and season 7 give "abc-7".
  return fmt::format("{}-{}", document.rankingId, document.seasonNumber);
}

static std::vector<Racer> TableOf(const RushTable& rows) {
  std::vector<Racer> table;
  // The rows already stand in the order of the ranking, so nothing is sorted here.
  for (const auto& [key, value] : rows) {
    const RankedTeamInfo& team = value.metaData.teamInfo;
    // The key "Ann|17" gives the name "Ann"; without a "|" the whole key is the name, since substr
    // then runs to the end.
    table.push_back({.userId = value.userId,
                     .name = key.substr(0, key.find('|')),
                     .score = value.score,
                     .teamId = team.teamId,
                     .teamName = team.teamName,
                     .badge = team.metaData.badgeIndex});
  }
  return table;
}

// The players of a tier have come about as far as each other. It is that of level 99 for everybody.
static int TierOf(const RankingDocument& document) {
  constexpr int level = 99;
  const std::vector<int>& tiers = document.tierClassificationInfo;
  // The first tier that reaches up to the level is taken, counted from 1: 20, 50, 100 gives index
  // 2 and so tier 3. If none reaches it, the result is one past the last tier: 3 for 20, 50 and 1
  // for an empty list.
  const auto tier = std::ranges::find_if(tiers, [](int most) { return most >= level; });
  return static_cast<int>(tier - tiers.begin()) + 1;
}

static RaceSeason SeasonOf(const RankingDocument& document) {
  RaceSeason season{.id = IdOf(document),
                    .ranking = document.rankingId,
                    .number = document.seasonNumber,
                    .end = document.endTime,
                    .lastTimeToJoin = document.lastTimeToJoin,
                    .isJoinable = document.isJoinable,
                    .isOver = !document.isAlive,
                    .tier = TierOf(document)};
  season.prizes = PrizesOf(document.rewardInfo);
  // Without an entry for the tier the group size keeps its default.
  const auto size = document.groupSizeInfo.find(std::to_string(season.tier));
  if (size != document.groupSizeInfo.end()) season.groupSize = size->second;
  return season;
}

// ---- what it is asked ----

Task<std::optional<std::vector<RaceSeason>>> RushService::Look(std::string) {
  if (!co_await IsReady() || !KnowsDevice()) co_return std::nullopt;
  const RaceDevice me{DeviceId()};
  const auto reply = co_await server.Ask<GetRankingDocumentsResult>("/GetRankingDocuments", me);
  std::optional<Rows<RankingDocument>> rankings = reply->rankings;
  std::optional<Rows<GroupDocument>> groups = reply->groups;
  // A player whom the server does not know can still see the seasons: the general list replaces
  // his own, and an empty list of groups lets the check below pass.
  if (reply.IsRefusal() && reply.reason == "user not found") {
    rankings = (co_await server.Ask<GetRankingsResult>("/GetRankings"))->rankings;
    groups.emplace();
  }
  if (!rankings || !groups) co_return std::nullopt;
  std::vector<RaceSeason> seasons;
  for (const RankingDocument& document : *rankings) {
    if (document.rankingType != "rush") continue;
    seasons.push_back(SeasonOf(document));
    for (const GroupDocument& group : *groups)
      if (IdOf(group) == seasons.back().id) {
        seasons.back().table = TableOf(group.leaderboard);
        // Over as soon as either the ranking or the player's group says so.
        seasons.back().isOver |= group.isOver;
      }
  }
  co_return seasons;
}

Task<std::optional<RaceSeason>> RushService::Join(RaceSeason season) {
  if (!co_await IsReady()) co_return std::nullopt;
  const RegisterParam me{DeviceId(), season.ranking, std::to_string(season.tier), MarvaneHelper::MyName()};
  const auto reply = co_await server.Ask<RegisterResult>("/Register", me);
  if (reply.IsSilence()) co_return std::nullopt;
  // A refusal leaves the table as it was and still gives back the season; only silence gives
  // nothing.
  if (reply) season.table = TableOf(reply->rankingGroup);
  co_return season;
}

Task<std::optional<RaceSeason>> RushService::Tell(RaceSeason season, int score) {
  if (!co_await IsReady()) co_return std::nullopt;
  // The score goes out as a total and not as a difference, so nothing has to be noted when an
  // answer is lost.
  const SubmitParam me{DeviceId(), season.ranking, MarvaneHelper::MyName(), score};
  const auto reply = co_await server.Ask<SubmitResult>("/Submit", me);
  // The lenient service takes more than a plain success for a yes, so the table is checked too: an
  // empty one must not replace the one at hand.
  if (!reply || reply->rankings.empty()) co_return std::nullopt;
  season.table = TableOf(reply->rankings);
  season.isOver = reply->isOver;
  co_return season;
}

Task<Answer> RushService::AskForPrize(RaceSeason season) {
  if (!co_await IsReady()) co_return Answer{};
  const auto reply =
      co_await strictServer.Ask<ReceiveRewardResponse>("/ReceiveReward", RaceRanking{DeviceId(), season.ranking});
  // Has to come before the general yes: this reason arrives with a successful reply, which would
  // otherwise pass for a prize received.
  if (reply && reply->reason == "not ranked") co_return Answer{Said::No};
  if (reply) co_return Answer{Said::Yes, {reply->reward.begin(), reply->reward.end()}};
  // These two reasons settle the matter as taken before. Any other failure, silence included,
  // stays Nothing, so the prize is not written off.
  const bool isTaken = reply.reason == "rewards have been claimed by the user" || reply.reason == "ranking not found";
  co_return Answer{isTaken ? Said::TakenBefore : Said::Nothing};
}

// False stands for not ready, for silence and for a refusal alike.
Task<bool> RushService::Confirm(RaceSeason season) {
  if (!co_await IsReady()) co_return false;
  co_return bool(co_await strictServer.Ask<TSBSResponse>("/Confirm", RaceRanking{DeviceId(), season.ranking}));
}
