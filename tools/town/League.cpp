// The servers of both races: the star rush, from Tuesday and from Friday at noon for two days, and the champions
// league, from Monday to Monday; UTC.

#include <algorithm>

#include "events/league/ChampionsLeague.fbs.h"
#include "events/league/WeeklyRecords.h"
#include "events/rush/RushRecords.h"
#include "tools/town/Memberships.h"
#include "tools/town/Races.h"
#include "tools/town/Tables.h"

namespace town {

using engine::Date;

// Starts are counted in days from Monday: 1.5 is Tuesday noon, 4.5 Friday noon. Two days later, on
// Thursday and on Sunday at noon, a season is over and for a while none runs. The newest season
// may therefore be one that has ended, so the handlers below compare the time with its end.
static const Race rush{.name = "rush", .starts = {1.5, 4.5}, .days = 2, .groupSize = 40, .countsStars = true};
// One start and seven days leave no gap: the end of one season is the start of the next.
static const Race week{.name = "league", .starts = {0}, .days = 7, .groupSize = 30};

// A response type that is used here needs the fields result and reason. The caller fills in the
// rest, so a failure goes out with its other fields as they were constructed.
template <class Response = TSBSResponse>
static Response Say(const std::string& result, const std::string& reason = "") {
  Response response;
  response.result = result;
  response.reason = reason;
  return response;
}

// Coins for the first three, and then drills.
static RewardsByPlace Rewards(const std::vector<int>& coins, int places) {
  // Places count from 1 and are text in the map, while coins counts from 0. With {700, 400, 200}
  // and 10 places, "1" to "3" bring coins, and "4" to "10" three drills each.
  RewardsByPlace rewards;
  for (int place = 1; place <= places; ++place) {
    const auto at = static_cast<std::size_t>(place - 1);
    rewards[std::to_string(place)] = at < coins.size() ? std::map<std::string, int>{{"lumicoin", coins[at]}}
                                                       : std::map<std::string, int>{{"item_drill", 3}};
  }
  return rewards;
}
// A place without an entry, such as 11 of 10, gives an empty map, which the callers take as no
// reward.
static std::map<std::string, int> RewardOf(const RewardsByPlace& rewards, int place) {
  const auto reward = rewards.find(std::to_string(place));
  return reward == rewards.end() ? std::map<std::string, int>() : reward->second;
}

// The last season, in which the player came second if the town was told so.
static RaceSeason LastSeason(Visit& visit, const Race& race, const std::string& account) {
  // Asking for the last season can write to the database: with the event told, the player is
  // entered into it below.
  const RaceSeason last = race.Before(race.Newest(visit));
  // Once he has joined, the season is returned as it is. So his score is made up a single time,
  // and repeated questions do not raise it further.
  if (!visit.told.contains("event") || race.HasJoined(visit, last, account)) return last;
  race.Join(visit, last, account, "You");
  // Index 1 is the second row of the table, read after he has joined. One point more than that row
  // lifts him above it: if it has 500, he gets 501. The call to at throws if the table has fewer
  // than two rows.
  race.SetScore(visit, last, account, race.Table(visit, last).at(1).score + 1);
  return last;
}

// ---- the star rush ----

static constexpr const char* rankingId = "star-rush";

// Of a season that was told to end soon, all the time is left to join.
static RankingDocument DocumentOf(const Visit& visit, const RaceSeason& season) {
  // The same document serves the list of rankings, the check in Register and the rewards in
  // ReceiveReward, so what is announced is also what is handed out.
  RankingDocument document{.rankingId = rankingId,
                           .seasonNumber = season.number,
                           .rankingType = "rush",
                           .rewardInfo = Rewards({700, 400, 200}, 10),
                           .groupSizeInfo = {{"1", rush.groupSize}},
                           .tierClassificationInfo = {300, 600, 900},
                           .endTime = season.end,
                           .lastTimeToJoin = visit.told.contains("left") ? season.end : season.end.AddHours(-2),
                           .isAlive = visit.now < season.end};
  // Set afterwards because it needs lastTimeToJoin. A season that ends at 12:00 can be joined
  // until just before 10:00 and then runs on for two hours for those already in it.
  document.isJoinable = visit.now < document.lastTimeToJoin;
  return document;
}

// The key joins name and id, so that two rivals of the same name keep separate entries. The order
// is that of the race's table.
static RushTable TableOf(Visit& visit, const RaceSeason& season) {
  RushTable table;
  const Memberships teams(visit);
  for (const Rival& rival : rush.Table(visit, season))
    table.push_back(
        {rival.name + "|" + rival.id, {.userId = rival.id, .score = rival.score, .metaData = {teams.Of(rival.id)}}});
  return table;
}

// Those that concern the player: one that has ended until he has confirmed it, and the one that runs.
static std::vector<RaceSeason> SeasonsOf(Visit& visit, const std::string& account) {
  // The older season comes first, and EndedSeason relies on that. Between two seasons the newest
  // one has ended too; it is then listed just for those who joined it. A confirmed season is
  // dropped.
  std::vector<RaceSeason> seasons;
  for (const RaceSeason& season : {LastSeason(visit, rush, account), rush.Newest(visit)})
    if ((visit.now < season.end || rush.HasJoined(visit, season, account)) &&
        !rush.Has(visit, season, account, "confirmed"))
      seasons.push_back(season);
  return seasons;
}

// The device is not stored; the game just gets its success.
static TSBSResponse UpdateDeviceId(Visit&, const std::string&, const RaceDevice&) { return Say("success"); }

// A season appears among the groups only if the player has joined it, while a running one is among
// the rankings for anybody. The last value of a group says whether its season has ended.
static GetRankingDocumentsResult GetRankingDocuments(Visit& visit, const std::string& account, const RaceDevice&) {
  auto answer = Say<GetRankingDocumentsResult>("success");
  answer.rankings.emplace();
  answer.groups.emplace();
  for (const RaceSeason& season : SeasonsOf(visit, account)) {
    answer.rankings->push_back(DocumentOf(visit, season));
    if (rush.HasJoined(visit, season, account))
      answer.groups->push_back({rankingId, season.number, TableOf(visit, season), visit.now >= season.end});
  }
  return answer;
}

// No account is asked for here, so ended seasons are left out altogether. Between two seasons the
// list is present but empty.
static GetRankingsResult GetRankings(Visit& visit) {
  auto answer = Say<GetRankingsResult>("success");
  answer.rankings.emplace();
  if (const RaceSeason season = rush.Newest(visit); visit.now < season.end)
    answer.rankings->push_back(DocumentOf(visit, season));
  return answer;
}

// The check for joinability comes first, so in the last two hours even a member is refused here
// and gets no table.
static RegisterResult Register(Visit& visit, const std::string& account, const RegisterParam& player) {
  const RaceSeason season = rush.Newest(visit);
  if (!DocumentOf(visit, season).isJoinable) return Say<RegisterResult>("failure", "Cannot register to this ranking");
  // This has to be asked before Join; afterwards the player would be in the group in any case and
  // the answer could not tell a newcomer from a member.
  auto answer = Say<RegisterResult>(rush.HasJoined(visit, season, account) ? "In a group" : "success");
  rush.Join(visit, season, account, player.name);
  answer.rankingGroup = TableOf(visit, season);
  return answer;
}

// The score sent is the new total and replaces the old one, unlike in AddScore of the league,
// which adds. After 50, a 70 makes 70.
static SubmitResult Submit(Visit& visit, const std::string& account, const SubmitParam& player) {
  // Noted before the checks, so that a refused score shows up as well.
  visit.note += " " + std::to_string(player.score);
  const RaceSeason season = rush.Newest(visit);
  if (visit.now >= season.end || !rush.HasJoined(visit, season, account))
    return Say<SubmitResult>("failure", "not in a group");
  rush.SetScore(visit, season, account, player.score);
  auto answer = Say<SubmitResult>("success");
  answer.rankings = TableOf(visit, season);
  return answer;
}

// The ended one that the player has not confirmed.
static std::optional<RaceSeason> EndedSeason(Visit& visit, const std::string& account) {
  // With two ended seasons waiting, the older is returned until it is confirmed; then the newer
  // has its turn.
  for (const RaceSeason& season : SeasonsOf(visit, account))
    if (visit.now >= season.end) return season;
  return std::nullopt;
}

// The claim is noted per season and player, so a second call fails. The season stays in SeasonsOf
// until Confirm, which is why this mark is needed besides the confirmation.
static ReceiveRewardResponse ReceiveReward(Visit& visit, const std::string& account, const RaceRanking&) {
  const std::optional<RaceSeason> season = EndedSeason(visit, account);
  if (!season) return Say<ReceiveRewardResponse>("failure", "Ranking is still ongoing");
  if (rush.Has(visit, *season, account, "claimed"))
    return Say<ReceiveRewardResponse>("failure", "rewards have been claimed by the user");
  rush.Note(visit, *season, account, "claimed");
  auto answer = Say<ReceiveRewardResponse>("success");
  // The eleventh place and those after it find no entry: the answer is still a success, with an
  // empty reward and a reason, and the claim is used up.
  answer.reward = RewardOf(DocumentOf(visit, *season).rewardInfo, rush.PlaceOf(visit, *season, account));
  if (answer.reward.empty()) answer.reason = "not ranked";
  return answer;
}

// Confirming takes the season out of SeasonsOf, and ReceiveReward no longer finds it. The reward
// has to be fetched before.
static TSBSResponse Confirm(Visit& visit, const std::string& account, const RaceRanking&) {
  const std::optional<RaceSeason> season = EndedSeason(visit, account);
  if (!season) return Say("failure", "ranking not found");
  rush.Note(visit, *season, account, "confirmed");
  return Say("success");
}

// ---- the champions league ----

static std::string IdOf(const RaceSeason& season) { return "league-" + std::to_string(season.number); }

// Five places are rewarded: 1400, 700 and 350 coins, then three drills each for the fourth and
// fifth.
static WeeklyRanking RankingOf(const RaceSeason& season) {
  return {.rankingId = IdOf(season),
          .seasonNumber = season.number,
          .rewardInfo = Rewards({1400, 700, 350}, 5),
          .startTime = season.start,
          .endTime = season.end};
}

// Ranks are positions in the race's table, counted from 1. Rivals with equal scores therefore get
// different ranks.
static WeeklyGroup GroupOf(Visit& visit, const RaceSeason& season) {
  WeeklyGroup group{.rankingId = IdOf(season)};
  const Memberships teams(visit);
  int rank = 0;
  for (const Rival& rival : week.Table(visit, season))
    group.leaderboard.push_back(
        {rival.id, {.name = rival.name, .score = rival.score, .rank = ++rank, .metaData = {teams.Of(rival.id)}}});
  return group;
}

// The ranking is told to anybody, the group just to those who have joined that season; otherwise
// it stays unset.
static WeeklyRankingResponse GetRankingAndUserGroup(Visit& visit, const std::string& account,
                                                    const WeeklyRankingRequest& which) {
  const RaceSeason season = which.isLastSeason ? LastSeason(visit, week, account) : week.Newest(visit);
  auto answer = Say<WeeklyRankingResponse>("success");
  answer.ranking = RankingOf(season);
  if (week.HasJoined(visit, season, account)) answer.group = GroupOf(visit, season);
  return answer;
}

// For all that want the player's group in the running season.
template <class Question>
static WeeklyGroupResponse Change(Visit& visit, const std::string& account, const Question& question,
                                  void (*change)(Visit&, const RaceSeason&, const std::string&, const Question&)) {
  // The question must name the running season, so a score that arrives after Monday's change is
  // not counted for the new one.
  const RaceSeason season = week.Newest(visit);
  if (question.rankingId != IdOf(season)) return Say<WeeklyGroupResponse>("failure", "it does not run");
  // The change runs before the membership is checked. JoinWeek depends on this order, since the
  // player becomes a member only through it.
  change(visit, season, account, question);
  if (!week.HasJoined(visit, season, account)) return Say<WeeklyGroupResponse>("failure", "not in a group");
  auto answer = Say<WeeklyGroupResponse>("success");
  answer.group = GroupOf(visit, season);
  return answer;
}

// The plus sign turns the lambda into a plain function pointer. Without it the compiler could not
// deduce Question from this argument.
static WeeklyGroupResponse JoinWeek(Visit& visit, const std::string& account, const WeeklyRegisterRequest& player) {
  return Change(
      visit, account, player,
      +[](Visit& visit, const RaceSeason& season, const std::string& account, const WeeklyRegisterRequest& player) {
        week.Join(visit, season, account, player.name);
      });
}

namespace {

// A name and notes may come along.
struct ScoreAndNotes : WeeklyScoreRequest {
  // Both are kept as raw JSON because nothing here reads them.
  engine::Json name, metaData;
};
// The base has to be listed, so that its described fields are found along with the two new ones.
BOOST_DESCRIBE_STRUCT(ScoreAndNotes, (WeeklyScoreRequest), (name, metaData))

}  // namespace

// SetScore wants a total, so the present score is looked up in the table first: 120 and a gain of
// 30 make 150. For someone outside the group no row matches, nothing is written, and Change
// answers with a failure.
static WeeklyGroupResponse AddScore(Visit& visit, const std::string& account, const ScoreAndNotes& more) {
  return Change(
      visit, account, more,
      +[](Visit& visit, const RaceSeason& season, const std::string& account, const ScoreAndNotes& more) {
        visit.note += " +" + std::to_string(more.score);
        for (const Rival& rival : week.Table(visit, season))
          if (rival.id == account) week.SetScore(visit, season, account, rival.score + more.score);
      });
}
// The change is empty; what matters is the checks and the group that Change returns.
static WeeklyGroupResponse GetMyGroup(Visit& visit, const std::string& account, const RaceRanking& which) {
  return Change(visit, account, which, +[](Visit&, const RaceSeason&, const std::string&, const RaceRanking&) {});
}

// This merely tells what is waiting and marks nothing, so it can be asked repeatedly.
// ReceiveRewards makes the mark. With nothing to fetch the answer is a success with empty lists.
static WeeklyRewardsResponse GetRewards(Visit& visit, const std::string& account, const RaceDevice&) {
  auto answer = Say<WeeklyRewardsResponse>("success");
  const RaceSeason last = LastSeason(visit, week, account);
  const auto reward = RewardOf(RankingOf(last).rewardInfo, week.PlaceOf(visit, last, account));
  if (reward.empty() || week.Has(visit, last, account, "claimed")) return answer;
  answer.rewards.push_back({IdOf(last), reward});
  answer.groups.push_back(GroupOf(visit, last));
  return answer;
}

// The game sends the ids it got from GetRewards. The id of the last season must be among them;
// others are ignored. The answer names no goods, as GetRewards has already told them.
static TSBSResponse ReceiveRewards(Visit& visit, const std::string& account, const WeeklyReceiveRequest& which) {
  const RaceSeason last = LastSeason(visit, week, account);
  if (std::ranges::count(which.rankingIds, IdOf(last)) == 0 || week.Has(visit, last, account, "claimed"))
    return Say("failure", "no rewards");
  week.Note(visit, last, account, "claimed");
  return Say("success");
}

// What the studio sets for a season.
static flatbuffers::Offset<championsLeague::GetChampionsLeagueResp> GetSeason(
    Visit& visit, const championsLeague::GetChampionsLeagueReq&, TableBuilder& answer) {
  // A word that was not told becomes 0.
  const auto told = [&](const char* name) { return static_cast<std::uint16_t>(visit.ToldNumber(name).value_or(0)); };
  const RaceSeason season = week.Newest(visit);
  return championsLeague::CreateGetChampionsLeagueRespDirect(
      answer, IdOf(season).c_str(), season.start.UnixMilliseconds(), season.end.UnixMilliseconds(), told("opens"),
      told("path"));
}

// The word extern is needed, because a const at namespace level is otherwise visible in its own
// file alone. AccountJson rows hand the player's account to the handler, the Json row does not,
// and the Table row speaks FlatBuffers.
extern const Service league{
    .name = "league",
    .settings = {"rankel.url", "ChampionsLeagueUrl"},
    .words = {{"left=60", "star rush and league end after so many seconds, then new ones begin"},
              {"opens=40", "the level that opens the league"},
              {"path=100", "where its path ends"},
              {"event=claim", "the player came second in the last season"}},
    .rows = {{"POST", "/UpdateDeviceId", AccountJson<UpdateDeviceId>},
             {"POST", "/GetRankingDocuments", AccountJson<GetRankingDocuments>},
             {"POST", "/GetRankings", Json<GetRankings>},
             {"POST", "/Register", AccountJson<Register>},
             {"POST", "/Submit", AccountJson<Submit>},
             {"POST", "/ReceiveReward", AccountJson<ReceiveReward>},
             {"POST", "/Confirm", AccountJson<Confirm>},
             {"POST", "/weekly/UpdateDeviceId", AccountJson<UpdateDeviceId>},
             {"POST", "/weekly/GetRankingAndUserGroup", AccountJson<GetRankingAndUserGroup>},
             {"POST", "/weekly/register", AccountJson<JoinWeek>},
             {"POST", "/weekly/updateGroupLeaderBoard", AccountJson<AddScore>},
             {"POST", "/weekly/GetMyGroup", AccountJson<GetMyGroup>},
             {"POST", "/weekly/GetRewards", AccountJson<GetRewards>},
             {"POST", "/weekly/ReceiveRewards", AccountJson<ReceiveRewards>},
             {"POST", "/championsLeague_v2/getChampionsLeague", Table<GetSeason>}},
    .tables = Race::tables};

}  // namespace town
