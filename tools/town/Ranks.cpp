// Ranked lists: who has the most stars among friends, in a country, in the world.

#include <algorithm>

#include "ranking/MarvaneRecords.h"
#include "tools/town/Memberships.h"
#include "tools/town/People.h"
#include "tools/town/Service.h"

namespace town {

// ---- who there is ----

static PlayerItemData RowOf(const Person& person, engine::Date now) {
  // score1 holds the stars, by which the lists are sorted, and score2 the levels.
  return {.userId = person.id,
          .name = person.name,
          .score1 = person.Stars(now),
          .score2 = person.LevelsWon(now),
          .country = person.country,
          .commonInt = {person.gold, person.silver, person.bronze}};
}

// The players at the games of this town, as they told of themselves.
static std::vector<PlayerItemData> Games(Visit& visit) {
  std::vector<PlayerItemData> games;
  for (const auto& row : visit.database.Run("select account, name, stars, levels, country from ranked"))
    games.push_back({.userId = row[0],
                     .name = row[1],
                     .score1 = std::stoi(row[2]),
                     .score2 = std::stoi(row[3]),
                     .country = row[4]});
  return games;
}

static std::vector<PlayerItemData> Everybody(Visit& visit) {
  // Only a told 0 empties the lists; when nothing was told, the comparison is false.
  if (visit.ToldNumber("players") == 0) return {};
  // The games come before the townspeople, and the stable sort in First keeps it so where stars
  // are equal.
  std::vector<PlayerItemData> all = Games(visit);
  for (const Person& person : People()) all.push_back(RowOf(person, visit.now));
  // Made once for the whole loop, since each construction goes through all teams.
  const Memberships teams(visit);
  for (PlayerItemData& player : all) player.metaData.teamInfo = teams.Of(player.userId);
  return all;
}

// ---- lists ----

// The first of them, and whoever asks behind these if he is not among them.
template <class Row, class Score, class Id>
static Rows<std::optional<Row>> First(std::size_t longest, std::vector<Row> rows, Score Row::* score, Id Row::* id,
                                      const std::string& asker) {
  // The best first; rows with equal scores keep the order in which they came.
  std::ranges::stable_sort(rows, std::greater(), score);
  if (rows.size() > longest) {
    const auto behind = rows.begin() + static_cast<std::ptrdiff_t>(longest);
    const auto own = std::ranges::find(behind, rows.end(), asker, id);
    const bool isBehind = own != rows.end();
    // Whoever asks from place 1,500 of a list cut at 1,000 becomes row 1,001, so this last row
    // does not tell his real place. If he is not in the list at all, it ends at the limit.
    if (isBehind) std::swap(*behind, *own);
    rows.resize(longest + isBehind);
  }
  return {rows.begin(), rows.end()};
}
static RankedPlayers Ranked(std::vector<PlayerItemData> players, const std::string& account) {
  return First(1000, std::move(players), &PlayerItemData::score1, &PlayerItemData::userId, account);
}

// So that a tester can pass somebody: nobody else is ahead of where the player stood at first.
static void LeaveAhead(int count, std::vector<PlayerItemData>& players, Visit& visit, const std::string& account) {
  const auto found = visit.database.Run("select first from ranked where account = ?", {account});
  // Without a first update there is nothing to measure from, and the list stays as it is.
  if (found.empty()) return;
  const int first = std::stoi(found[0][0]);
  // Ascending, so that those nearest above the player's first score are the ones left ahead. With
  // first 50 and count 1, the scores 40, 55 and 90 become 40, 51 and 49.
  std::ranges::stable_sort(players, {}, &PlayerItemData::score1);
  for (PlayerItemData& player : players)
    if (player.userId != account && player.score1 >= first) player.score1 = count-- > 0 ? first + 1 : first - 1;
}

static PlayersListResponse List(Visit& visit, const std::string& account, const PlayersListRequest& request) {
  std::vector<PlayerItemData> all = Everybody(visit), local;
  // A country in which none of the townspeople lives gets the people of the US, besides the games
  // that named that same country, so that its list is not nearly empty.
  const bool isKnown = std::ranges::count(People(), request.country, &Person::country) > 0;
  std::ranges::copy_if(all, std::back_inserter(local), [&](const PlayerItemData& player) {
    return player.country == request.country || (!isKnown && player.country == "US");
  });
  // Changes only the copies in the country's list; the world's list keeps the real scores.
  if (const auto ahead = visit.ToldNumber("ahead")) LeaveAhead(*ahead, local, visit, account);
  return {{"success", ""}, Ranked(std::move(all), account), Ranked(std::move(local), account)};
}

// Those of the player's team, and the other games.
static PlayersFriendsResponse Friends(Visit& visit, const std::string& account, const PlayersFriendsRequest&) {
  const std::string team = Memberships(visit).Of(account).teamId;
  // Fetched again, because the rows from Everybody do not show who is a player at a game and who a
  // townsperson.
  const std::vector<PlayerItemData> games = Games(visit);
  std::vector<PlayerItemData> friends = Everybody(visit);
  std::erase_if(friends, [&](const PlayerItemData& player) {
    // People without a team have an empty id too; without the first test, an asker without a team
    // would have all of them as mates.
    const bool isMate = !team.empty() && player.metaData.teamInfo.teamId == team;
    return !isMate && std::ranges::count(games, player.userId, &PlayerItemData::userId) == 0;
  });
  return {{"success", ""}, Ranked(std::move(friends), account)};
}

// A team's score is that of its members, as its card tells it.
static TeamsListResponse Teams(Visit& visit, const std::string& account, const TeamsListRequest& request) {
  constexpr std::size_t longest = 100;
  std::vector<TeamItemData> teams;
  if (visit.ToldNumber("players") != 0)
    for (const TeamData& team : AllTeams(visit)) {
      // The score starts at its default and grows in the loop below, where back() is the team just
      // added.
      teams.push_back({.teamId = team._id,
                       .name = team.name,
                       .memberCount = static_cast<int>(team.members.size()),
                       .country = team.country,
                       .metaData = {Memberships::BadgeOf(team)}});
      for (const std::string& member : team.members) teams.back().score += FindMate(visit, member).score1;
    }
  std::vector<TeamItemData> local;
  // A team that names no country is local everywhere. The copy has to be made here, before the
  // full list is moved away in the return.
  std::ranges::copy_if(teams, std::back_inserter(local), [&](const TeamItemData& team) {
    return team.country.empty() || team.country == request.country;
  });
  // Here the asker is a team: First puts the player's own one behind the first hundred if it is
  // not among them.
  const std::string own = Memberships(visit).Of(account).teamId;
  return {{"success", ""},
          teamCapacity,
          First(longest, std::move(teams), &TeamItemData::score, &TeamItemData::teamId, own),
          First(longest, std::move(local), &TeamItemData::score, &TeamItemData::teamId, own)};
}

// ---- what they tell ----

static TSBSResponse Update(Visit& visit, const std::string& account, const PlayersUpdateRequest& player) {
  visit.note += " " + std::to_string(player.score1);
  const std::string stars = std::to_string(player.score1);
  // Keeps the stars of the first update for good, as LeaveAhead measures from them. The new row
  // has no stars or levels until the next statement fills them, and Games reads both as numbers,
  // so the two statements belong together.
  visit.database.Run("insert or ignore into ranked (account, first) values (?, ?)", {account, stars});
  visit.database.Run("update ranked set name = ?, stars = ?, levels = ?, country = ? where account = ?",
                     {player.name, stars, std::to_string(player.score2), player.country, account});
  return {"success", ""};
}

extern const Service ranks{
    .name = "ranks",
    .settings = {"marvane.url"},
    .words = {{"players=0", "empty lists"}, {"ahead=1", "one player of the country is ahead, by one star"}},
    .rows = {{"POST", "/players/list", AccountJson<List>},
             {"POST", "/players/friends", AccountJson<Friends>},
             {"POST", "/players/update", AccountJson<Update>},
             {"POST", "/teams/list", AccountJson<Teams>}},
    .tables = {"create table if not exists ranked (account primary key, first, name, stars, levels, country)"}};

}  // namespace town
