/*
 * Asks the weekly league's endpoints and turns their records into the RaceSeason and Racer values
 * that the race code works with. Look builds the list of seasons, ended ones first and the running
 * one last; the other calls take one season and give back a copy of it or an answer about its
 * prize. Group tables pass through TableOf, so a racer's index in a table is his place counted
 * from zero. Tell sends differences and not totals, so it needs an up-to-date table, and
 * mayHaveCounted_ carries over to the next call whether the table must be read again first.
 */
#include "events/league/WeeklyService.h"

#include <algorithm>

#include "account/JsonService.h"
#include "account/VantorHelper.h"
#include "events/league/WeeklyRecords.h"
#include "ranking/MarvaneHelper.h"

static constexpr JsonService server{"rankel"};

// ---- what it says ----

static std::vector<Racer> TableOf(const WeeklyGroup& group) {
  // The rank stays beside the racer only until the sort; afterwards his index in the table stands
  // for it.
  std::vector<std::pair<int, Racer>> ranked;
  for (const auto& [userId, racer] : group.leaderboard) {
    // Whoever lacks a score or a rank is left out: he takes up no place, and PlaceOfMe does not
    // find him.
    if (!racer.score || !racer.rank) continue;
    const RankedTeamInfo& team = racer.metaData.teamInfo;
    ranked.push_back({*racer.rank,
                      {.userId = userId,
                       .name = racer.name,
                       .score = *racer.score,
                       .teamId = team.teamId,
                       .teamName = team.teamName,
                       .badge = team.metaData.badgeIndex}});
  }
  // Ascending by rank, and equal ranks keep the leaderboard's order: ranks 3, 1, 1 become 1, 1, 3
  // at the indexes 0, 1 and 2.
  std::ranges::stable_sort(ranked, {}, [](const auto& entry) { return entry.first; });
  std::vector<Racer> table;
  for (auto& [rank, racer] : ranked) table.push_back(std::move(racer));
  return table;
}

// No group means that the player is not in this season: its table stays empty and it counts as
// joinable, up to its very end.
static RaceSeason SeasonOf(const WeeklyRanking& ranking, const std::optional<WeeklyGroup>& group) {
  return {.id = ranking.rankingId,
          .ranking = ranking.rankingId,
          .number = ranking.seasonNumber,
          .start = ranking.startTime,
          .end = ranking.endTime,
          .lastTimeToJoin = ranking.endTime,
          .isJoinable = !group,
          .prizes = PrizesOf(ranking.rewardInfo),
          .table = group ? TableOf(*group) : std::vector<Racer>()};
}

// Counted from zero; nothing if the player is not in the table.
static std::optional<std::size_t> PlaceOfMe(const std::vector<Racer>& table) {
  const auto me = std::ranges::find(table, VantorHelper::UserId().value_or(""), &Racer::userId);
  return me == table.end() ? std::nullopt : std::optional(static_cast<std::size_t>(me - table.begin()));
}

// One that has ended, with what still waits for the player there.
static RaceSeason Ended(RaceSeason season, const std::map<std::string, int>& reward) {
  season.isOver = true;
  season.isJoinable = false;
  const std::optional<std::size_t> place = PlaceOfMe(season.table);
  if (!place) return season;
  // The prize list can be shorter than the table. With prizes for 3 places and the player at index
  // 6 it grows to 7, and the indexes 3 to 5 hold no goods. It never shrinks.
  season.prizes.resize(std::max(season.prizes.size(), *place + 1));
  // What still waits for the player replaces what the ranking lists for his place; an empty reward
  // leaves no goods there.
  season.prizes[*place] = Goods(reward.begin(), reward.end());
  return season;
}

// ---- what it is asked ----

Task<std::optional<std::vector<RaceSeason>>> WeeklyService::Look(std::string joined) {
  if (!co_await IsReady()) co_return std::nullopt;
  const auto current =
      co_await server.Ask<WeeklyRankingResponse>("/weekly/GetRankingAndUserGroup", WeeklyRankingRequest{DeviceId()});
  const auto waiting = co_await server.Ask<WeeklyRewardsResponse>("/weekly/GetRewards", RaceDevice{DeviceId()});
  // A failed question gives nothing at all, which differs from an empty list, where the answers
  // came but held no season to show.
  if (!current || !waiting) co_return std::nullopt;
  const std::string running = current->ranking ? current->ranking->rankingId : "";

  // The last one, also for whoever has won nothing there.
  Reply<WeeklyRankingResponse> last;
  // Asked only if a prize waits or the player had joined a season that is not the running one.
  if (!waiting->rewards.empty() || (!joined.empty() && joined != running)) {
    last = co_await server.Ask<WeeklyRankingResponse>("/weekly/GetRankingAndUserGroup",
                                                      WeeklyRankingRequest{DeviceId(), true});
    if (!last) co_return std::nullopt;
  }
  const std::string lastId = last->ranking && last->group ? last->ranking->rankingId : "";

  std::vector<RaceSeason> seasons;
  for (const WeeklyReward& reward : waiting->rewards) {
    const auto group = std::ranges::find(waiting->groups, reward.rankingId, &WeeklyGroup::rankingId);
    // The last season comes with its dates and prizes. For any other only the group is at hand, so
    // it gets just its id and table; a reward with neither is passed over.
    if (reward.rankingId == lastId)
      seasons.push_back(Ended(SeasonOf(*last->ranking, last->group), reward.reward));
    else if (group != waiting->groups.end())
      seasons.push_back(Ended(SeasonOf({.rankingId = reward.rankingId}, *group), reward.reward));
  }
  // Adds the joined season if it ended without a prize. The count keeps it from being listed twice
  // when a reward has already brought it.
  if (!lastId.empty() && joined == lastId && std::ranges::count(seasons, lastId, &RaceSeason::id) == 0)
    seasons.push_back(Ended(SeasonOf(*last->ranking, last->group), {}));
  if (!running.empty()) seasons.push_back(SeasonOf(*current->ranking, current->group));
  co_return seasons;
}

Task<std::optional<RaceSeason>> WeeklyService::Join(RaceSeason season) {
  if (!co_await IsReady()) co_return std::nullopt;
  const WeeklyRegisterRequest me{DeviceId(), season.ranking, MarvaneHelper::MyName()};
  const auto reply = co_await server.Ask<WeeklyGroupResponse>("/weekly/register", me);
  // Silence gives nothing, while a refusal gives back the season with its table as it was, so the
  // caller can tell the two apart.
  if (reply.IsSilence()) co_return std::nullopt;
  if (reply && reply->group) season.table = TableOf(*reply->group);
  co_return season;
}

// It adds up what it hears, so it is told only what it lacks.
Task<std::optional<RaceSeason>> WeeklyService::Tell(RaceSeason season, int score) {
  if (!co_await IsReady()) co_return std::nullopt;
  // An earlier score went out but no table came back, so it may or may not have been added. The
  // group is read again before a difference is taken, or the same points could count twice.
  if (mayHaveCounted_) {
    const auto reply =
        co_await server.Ask<WeeklyGroupResponse>("/weekly/GetMyGroup", RaceRanking{DeviceId(), season.ranking});
    if (!reply || !reply->group) co_return std::nullopt;
    season.table = TableOf(*reply->group);
    mayHaveCounted_ = false;
  }
  const std::optional<std::size_t> place = PlaceOfMe(season.table);
  // With 25 in the table and a score of 40 it sends 15; told 40 again, it finds 0 lacking and
  // sends nothing. A player who is not in the table sends nothing either.
  const int lacking = place ? score - season.table[*place].score : 0;
  if (lacking <= 0) co_return season;
  // Set before the question goes out and cleared only once a table has come back, so it stays set
  // after a refusal too.
  mayHaveCounted_ = true;
  const auto reply = co_await server.Ask<WeeklyGroupResponse>("/weekly/updateGroupLeaderBoard",
                                                              WeeklyScoreRequest{DeviceId(), season.ranking, lacking});
  if (!reply || !reply->group) co_return std::nullopt;
  mayHaveCounted_ = false;
  season.table = TableOf(*reply->group);
  co_return season;
}

// It refuses to give twice, without saying why. So its list tells whether the prize still waits.
Task<Answer> WeeklyService::AskForPrize(RaceSeason season) {
  if (!co_await IsReady()) co_return Answer{};
  const auto waiting = co_await server.Ask<WeeklyRewardsResponse>("/weekly/GetRewards", RaceDevice{DeviceId()});
  if (!waiting) co_return Answer{};
  const auto reward = std::ranges::find(waiting->rewards, season.ranking, &WeeklyReward::rankingId);
  if (reward == waiting->rewards.end()) co_return Answer{Said::TakenBefore};
  if (!co_await server.Ask<TSBSResponse>("/weekly/ReceiveRewards", WeeklyReceiveRequest{DeviceId(), {season.ranking}}))
    co_return Answer{};
  // The goods are those of the list read above; the reply to receiving them is only checked for
  // success.
  co_return Answer{Said::Yes, {reward->reward.begin(), reward->reward.end()}};
}
