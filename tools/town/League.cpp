// Races. The star rush begins on Tuesday and on Friday at noon, UTC, for two days; 40 race together, among them all
// games of this town. `--tell league.left=40` lets it end after 40 s, and then a new one begins; `--tell
// league.event=claim` shows one that has just ended, in which the player came second.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/data/Text.h"
#include "ranking/service/RushRecords.h"
#include "tools/town/People.h"
#include "tools/town/Service.h"

namespace town {

using engine::Date;
using engine::TimeSpan;

// ---- when it runs ----

struct Season {
  int number = 0;
  Date start, end;
};

// The last one that has begun.
static Season NewestSeason(Visit& visit) {
  const TimeSpan length = TimeSpan::OfHours(48);
  const Date tuesday(2026, 1, 6, 12);
  const int week = static_cast<int>(std::floor((visit.now - tuesday).TotalDays() / 7));
  const bool isFriday = visit.now >= tuesday.AddDays(7 * week + 3);
  Season season{.number = 2 * week + isFriday, .start = tuesday.AddDays(7 * week + 3 * isFriday)};
  season.end = season.start + length;
  const auto left = visit.told.find("left");
  if (left == visit.told.end()) return season;
  // Told so, it is there on every day.
  const double seconds = engine::ParseInt(left->second).value_or(0);
  const std::string now = std::to_string(visit.now.UnixSeconds());
  visit.database.Run("insert or ignore into league_opened values (1, ?)", {now});
  const Date opened =
      Date::FromUnixSeconds(std::stoll(visit.database.Run("select time from league_opened").at(0).at(0)));
  const int later = static_cast<int>(std::max(0.0, std::ceil((visit.now - opened).TotalSeconds() / seconds) - 1));
  season.number += later;
  season.end = opened.AddSeconds(seconds * (later + 1));
  season.start = season.end - length;
  return season;
}

static Season SeasonBefore(const Season& season) {
  const double days = season.number % 2 == 0 ? 4 : 3;
  return {season.number - 1, season.start.AddDays(-days), season.end.AddDays(-days)};
}

// ---- who races ----

static constexpr int groupSize = 40;

// Half of the rivals win fewer than three levels a day, the fifth best eight, the best fifteen.
static double PaceOf(int place) {
  if (place == 0) return 15;
  if (place < 5) return 14 - 1.5 * place;
  return place < groupSize / 2 ? 8 - 5.0 * (place - 4) / (groupSize / 2 - 4)
                               : 3.0 * (groupSize - place) / groupSize * 2;
}

static RushTable TableOf(Visit& visit, const Season& season) {
  RushTable table;
  for (const auto& row :
       visit.database.Run("select account, name, score from rush where season = ?", {std::to_string(season.number)}))
    table.push_back({row[1] + "|" + row[0], {.userId = row[0], .score = std::stoi(row[2])}});
  engine::Random random(static_cast<std::uint32_t>(season.number));
  const auto first = static_cast<std::size_t>(random.Range(0, static_cast<int>(People().size()) - groupSize));
  const double days = DaysOfPlay(std::min(visit.now, season.end)) - DaysOfPlay(season.start);
  for (std::size_t i = 0; static_cast<int>(table.size()) < groupSize; ++i) {
    const Person& rival = People()[first + i];
    const int stars = static_cast<int>(PaceOf(static_cast<int>(i)) * days * rival.skill);
    table.push_back({rival.name + "|" + rival.id, {.userId = rival.id, .score = stars}});
  }
  std::ranges::stable_sort(table, std::greater(), [](const auto& row) { return row.second.score; });
  return table;
}

static bool HasJoined(Visit& visit, const Season& season, const std::string& account) {
  return !visit.database
              .Run("select * from rush where season = ? and account = ?", {std::to_string(season.number), account})
              .empty();
}

static void Join(Visit& visit, const Season& season, const std::string& account, const std::string& name) {
  visit.database.Run("insert or ignore into rush values (?, ?, ?, 0, '', '')",
                     {std::to_string(season.number), account, name});
}

// Those that concern the player: one that has ended until he has confirmed it, and the one that runs.
static std::vector<Season> SeasonsOf(Visit& visit, const std::string& account) {
  const Season newest = NewestSeason(visit), last = SeasonBefore(newest);
  const auto concerns = [&](const Season& season) {
    const auto rows = visit.database.Run("select confirmed from rush where season = ? and account = ?",
                                         {std::to_string(season.number), account});
    return visit.now < season.end ? rows.empty() || rows[0][0].empty() : !rows.empty() && rows[0][0].empty();
  };
  if (visit.told.contains("event") && !HasJoined(visit, last, account)) {
    Join(visit, last, account, "You");
    const int second = TableOf(visit, last).at(1).second.score;
    visit.database.Run("update rush set score = ? where season = ? and account = ?",
                       {std::to_string(second + 1), std::to_string(last.number), account});
  }
  std::vector<Season> seasons;
  for (const Season& season : {last, newest})
    if (concerns(season)) seasons.push_back(season);
  return seasons;
}

// ---- requests ----

static constexpr const char* rankingId = "star-rush";

static RankingDocument DocumentOf(const Season& season, Date now) {
  RankingDocument document{.rankingId = rankingId,
                           .seasonNumber = season.number,
                           .rankingType = "rush",
                           .tierClassificationInfo = {300, 600, 900},
                           .endTime = season.end,
                           .lastTimeToJoin = season.end.AddHours(-2),
                           .isAlive = now < season.end};
  if ((season.end - season.start).TotalHours() < 3) document.lastTimeToJoin = season.end;
  document.isJoinable = now < document.lastTimeToJoin;
  for (int place = 1; place <= 10; ++place)
    document.rewardInfo[std::to_string(place)] = place > 3
                                                     ? std::map<std::string, int>{{"item_drill", 3}}
                                                     : std::map<std::string, int>{{"lumicoin", place == 1   ? 700
                                                                                               : place == 2 ? 400
                                                                                                            : 200}};
  return document;
}

template <class Response = TSBSResponse>
static Response Say(const std::string& result, const std::string& reason = "") {
  Response response;
  response.result = result;
  response.reason = reason;
  return response;
}
static constexpr const char* stranger = "Invalid authentication credentials";

static TSBSResponse UpdateDeviceId(Visit& visit, const RushDevice&) {
  return AccountOf(visit).empty() ? Say("failure", stranger) : Say("success");
}

static GetRankingDocumentsResult GetRankingDocuments(Visit& visit, const RushDevice&) {
  const std::string account = AccountOf(visit);
  if (account.empty()) return Say<GetRankingDocumentsResult>("failure", stranger);
  auto answer = Say<GetRankingDocumentsResult>("success");
  answer.rankings.emplace();
  answer.groups.emplace();
  for (const Season& season : SeasonsOf(visit, account)) {
    answer.rankings->push_back(DocumentOf(season, visit.now));
    if (HasJoined(visit, season, account))
      answer.groups->push_back({rankingId, season.number, TableOf(visit, season), visit.now >= season.end});
  }
  return answer;
}

static GetRankingsResult GetRankings(Visit& visit) {
  auto answer = Say<GetRankingsResult>("success");
  answer.rankings.emplace();
  if (const Season season = NewestSeason(visit); visit.now < season.end)
    answer.rankings->push_back(DocumentOf(season, visit.now));
  return answer;
}

static RegisterResult Register(Visit& visit, const RegisterParam& player) {
  const std::string account = AccountOf(visit);
  if (account.empty()) return Say<RegisterResult>("failure", stranger);
  const Season season = NewestSeason(visit);
  if (!DocumentOf(season, visit.now).isJoinable)
    return Say<RegisterResult>("failure", "Cannot register to this ranking");
  auto answer = Say<RegisterResult>(HasJoined(visit, season, account) ? "In a group" : "success");
  Join(visit, season, account, player.name);
  answer.rankingGroup = TableOf(visit, season);
  return answer;
}

static SubmitResult Submit(Visit& visit, const SubmitParam& player) {
  const std::string account = AccountOf(visit);
  if (account.empty()) return Say<SubmitResult>("failure", stranger);
  visit.note += " " + std::to_string(player.score);
  const Season season = NewestSeason(visit);
  if (visit.now >= season.end || !HasJoined(visit, season, account))
    return Say<SubmitResult>("failure", "not in a group");
  visit.database.Run("update rush set name = ?, score = ? where season = ? and account = ?",
                     {player.name, std::to_string(player.score), std::to_string(season.number), account});
  auto answer = Say<SubmitResult>("success");
  answer.rankings = TableOf(visit, season);
  return answer;
}

// The ended one that the player has not confirmed.
static std::optional<Season> EndedSeason(Visit& visit, const std::string& account) {
  for (const Season& season : SeasonsOf(visit, account))
    if (visit.now >= season.end) return season;
  return std::nullopt;
}

static ReceiveRewardResponse ReceiveReward(Visit& visit, const RushRanking&) {
  const std::string account = AccountOf(visit);
  if (account.empty()) return Say<ReceiveRewardResponse>("failure", stranger);
  const std::optional<Season> season = EndedSeason(visit, account);
  if (!season) return Say<ReceiveRewardResponse>("failure", "Ranking is still ongoing");
  const std::vector<std::string> key{std::to_string(season->number), account};
  if (!visit.database.Run("select claimed from rush where season = ? and account = ?", key).at(0).at(0).empty())
    return Say<ReceiveRewardResponse>("failure", "rewards have been claimed by the user");
  visit.database.Run("update rush set claimed = 'yes' where season = ? and account = ?", key);
  const RushTable table = TableOf(visit, *season);
  const auto me = std::ranges::find(table, account, [](const auto& row) { return row.second.userId; });
  const auto prizes = DocumentOf(*season, visit.now).rewardInfo;
  const auto prize = prizes.find(std::to_string(me - table.begin() + 1));
  if (prize == prizes.end()) return Say<ReceiveRewardResponse>("success", "not ranked");
  auto answer = Say<ReceiveRewardResponse>("success");
  answer.reward = prize->second;
  return answer;
}

static TSBSResponse Confirm(Visit& visit, const RushRanking&) {
  const std::string account = AccountOf(visit);
  if (account.empty()) return Say("failure", stranger);
  const std::optional<Season> season = EndedSeason(visit, account);
  if (!season) return Say("failure", "ranking not found");
  visit.database.Run("update rush set confirmed = 'yes' where season = ? and account = ?",
                     {std::to_string(season->number), account});
  return Say("success");
}

extern const Service league{
    .name = "league",
    .settings = {"rankel.url"},
    .rows = {{"POST", "/UpdateDeviceId", Json<UpdateDeviceId>},
             {"POST", "/GetRankingDocuments", Json<GetRankingDocuments>},
             {"POST", "/GetRankings", Json<GetRankings>},
             {"POST", "/Register", Json<Register>},
             {"POST", "/Submit", Json<Submit>},
             {"POST", "/ReceiveReward", Json<ReceiveReward>},
             {"POST", "/Confirm", Json<Confirm>}},
    .tables = {"create table if not exists rush (season, account, name, score, claimed, confirmed, "
               "primary key (season, account))",
               "create table if not exists league_opened (one primary key, time)"}};

}  // namespace town
