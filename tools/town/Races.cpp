/*
 * Works out from the clock which season of a weekly race is on, and ranks the players against
 * made-up rivals. Only what players do is stored: joining, scores, and what they did about the
 * end. Table computes the rivals anew at each call, from the season's number and the time played,
 * and PlaceOf reads its result. Callers take a season from Newest or Before and hand it to the
 * other methods, which use its number as the key.
 */
#include "tools/town/Races.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/core/Random.h"
#include "tools/town/People.h"

namespace town {

using engine::Date;

// ---- when it runs ----

RaceSeason Race::Newest(Visit& visit) const {
  const Date monday(2026, 1, 5);
  const double passed = (visit.now - monday).TotalDays();
  // Weeks are counted from the first start, not from Monday. With starts {1, 4} and 7.5 days
  // passed this is still week 0, and the loop below goes on to season 1, which began on day 4. The
  // starts must therefore be ascending and not empty. The season found may already be over.
  const int week = static_cast<int>(std::floor((passed - starts.front()) / 7)),
            perWeek = static_cast<int>(starts.size());
  RaceSeason season{.number = week * perWeek};
  while (season.number + 1 < (week + 1) * perWeek &&
         7 * week + starts[static_cast<std::size_t>(season.number + 1 - week * perWeek)] <= passed)
    ++season.number;
  season.start = monday.AddDays(7 * week + starts[static_cast<std::size_t>(season.number - week * perWeek)]);
  season.end = season.start.AddDays(days);
  const double seconds = visit.ToldNumber("left").value_or(0);
  // The first request fixes the time in a table of one row; later ones are ignored, so all races
  // count from the same moment.
  if (seconds < 1) return season;
  // Told so, it is there on every day.
  visit.database.Run("insert or ignore into league_opened values (1, ?)", {std::to_string(visit.now.UnixSeconds())});
  const Date opened =
      Date::FromUnixSeconds(std::stoll(visit.database.Run("select time from league_opened").at(0).at(0)));
  // With 40 seconds told, 0 to 40 seconds passed give 0, and 41 give 1 with an end at 80. At
  // exactly 40 the season that ends just then is still the newest.
  const int later = static_cast<int>(std::max(0.0, std::ceil((visit.now - opened).TotalSeconds() / seconds) - 1));
  season.number += later;
  season.end = opened.AddSeconds(seconds * (later + 1));
  season.start = season.end.AddDays(-days);
  return season;
}

RaceSeason Race::Before(const RaceSeason& season) const {
  // Taken twice, because % gives negative results for seasons before the first Monday. With starts
  // {1, 4}, season 3 lies 3 days after season 2, and season 2 lies 1 + 7 - 4 = 4 days after season
  // 1.
  const auto perWeek = static_cast<int>(starts.size()), which = ((season.number % perWeek) + perWeek) % perWeek;
  const double gap = which > 0 ? starts[static_cast<std::size_t>(which)] - starts[static_cast<std::size_t>(which - 1)]
                               : starts.front() + 7 - starts.back();
  return {season.number - 1, season.start.AddDays(-gap), season.end.AddDays(-gap)};
}

// ---- who races ----

bool Race::HasJoined(Visit& visit, const RaceSeason& season, const std::string& account) const {
  return !visit.database
              .Run("select * from racer where race = ? and season = ? and account = ?",
                   {name, std::to_string(season.number), account})
              .empty();
}

// Joining again changes nothing: the first name and the score reached stay.
void Race::Join(Visit& visit, const RaceSeason& season, const std::string& account, const std::string& player) const {
  visit.database.Run("insert or ignore into racer values (?, ?, ?, ?, 0)",
                     {name, std::to_string(season.number), account, player});
}

// Replaces the score, even by a lower one; for somebody who has not joined it does nothing.
void Race::SetScore(Visit& visit, const RaceSeason& season, const std::string& account, int score) const {
  visit.database.Run("update racer set score = ? where race = ? and season = ? and account = ?",
                     {std::to_string(score), name, std::to_string(season.number), account});
}

// Levels a day: half of the rivals win fewer than three, the fifth best eight, the best fifteen.
static double PaceOf(int place, int groupSize) {
  if (place == 0) return 15;
  if (place < 5) return 14 - 1.5 * place;
  // In a group of 50, place 5 gets about 7.8, place 24 about 3.2, place 25 exactly 3 and place 49
  // only 0.12. The first formula is reached only from a group size of 12 on, so its divisor is not
  // 0.
  return place < groupSize / 2 ? 8 - 5.0 * (place - 4) / (groupSize / 2 - 4)
                               : 3.0 * (groupSize - place) / groupSize * 2;
}

std::vector<Rival> Race::Table(Visit& visit, const RaceSeason& season) const {
  std::vector<Rival> table;
  for (const auto& row : visit.database.Run("select account, name, score from racer where race = ? and season = ?",
                                            {name, std::to_string(season.number)}))
    table.push_back({row[0], row[1], std::stoi(row[2])});
  // Seeded with the season's number, so that each call finds the same rivals.
  engine::Random random(static_cast<std::uint32_t>(season.number));
  const auto first = static_cast<std::size_t>(random.Range(0, static_cast<int>(People().size())));
  // Cut off at the season's end, after which the rivals stand still.
  const double played = DaysOfPlay(std::min(visit.now, season.end)) - DaysOfPlay(season.start);
  // Players come first and rivals fill the group from the fastest down, so each player takes the
  // place of a slow rival. If the players alone fill the group, there are no rivals.
  for (std::size_t i = 0; static_cast<int>(table.size()) < groupSize; ++i) {
    // 1097 shares no factor with 3,000, so nobody comes twice in a group of up to that size.
    const Person& rival = People()[(first + 1097 * i) % People().size()];  // neighbours are in one team
    const double score = PaceOf(static_cast<int>(i), groupSize) * played * (countsStars ? rival.skill : 1);
    table.push_back({rival.id, rival.name, static_cast<int>(score)});
  }
  // Stable, so that a player stands before a rival with the same score.
  std::ranges::stable_sort(table, std::greater(), &Rival::score);
  return table;
}

int Race::PlaceOf(Visit& visit, const RaceSeason& season, const std::string& account) const {
  const std::vector<Rival> table = Table(visit, season);
  const auto found = std::ranges::find(table, account, &Rival::id);
  return found == table.end() ? 0 : static_cast<int>(found - table.begin()) + 1;
}

// ---- its end ----

bool Race::Has(Visit& visit, const RaceSeason& season, const std::string& account, const std::string& what) const {
  return !visit.database
              .Run("select * from racer_done where race = ? and season = ? and account = ? and what = ?",
                   {name, std::to_string(season.number), account, what})
              .empty();
}

// Adds a row at each call, as the table has no key; Has only asks whether there is one.
void Race::Note(Visit& visit, const RaceSeason& season, const std::string& account, const std::string& what) const {
  visit.database.Run("insert into racer_done values (?, ?, ?, ?)",
                     {name, std::to_string(season.number), account, what});
}

}  // namespace town
