#pragma once

#include <string>
#include <vector>

#include "engine/data/Date.h"
#include "tools/town/Service.h"

namespace town {

struct RaceSeason {
  int number = 0;
  engine::Date start, end;
};

struct Rival {
  std::string id, name;
  int score = 0;
};

// A race that comes again and again, in which all games of this town race in one group. The others come from the town's
// people, and how far they are follows from its clock. `--tell league.left=40` lets a season end 40 s after it was
// first asked for, and then one after another; `--tell league.event=claim` shows one that has just ended, in which the
// player came second.
struct Race {
  std::string name;            // in the database
  std::vector<double> starts;  // of its seasons, as days after the first Monday of 2026, UTC; they recur weekly
  double days = 0;             // how long one lasts
  int groupSize = 0;
  bool countsStars = false;  // or levels

  RaceSeason Newest(Visit& visit) const;
  RaceSeason Before(const RaceSeason& season) const;

  bool HasJoined(Visit& visit, const RaceSeason& season, const std::string& account) const;
  void Join(Visit& visit, const RaceSeason& season, const std::string& account, const std::string& name) const;
  void SetScore(Visit& visit, const RaceSeason& season, const std::string& account, int score) const;
  std::vector<Rival> Table(Visit& visit, const RaceSeason& season) const;  // the best first
  // From 1 on; 0 for whoever takes no part.
  int PlaceOf(Visit& visit, const RaceSeason& season, const std::string& account) const;

  // What the player has done about the end: "claimed", "confirmed".
  bool Has(Visit& visit, const RaceSeason& season, const std::string& account, const std::string& what) const;
  void Note(Visit& visit, const RaceSeason& season, const std::string& account, const std::string& what) const;

  static inline const std::vector<std::string> tables{
      "create table if not exists racer (race, season, account, name, score, primary key (race, season, account))",
      "create table if not exists racer_done (race, season, account, what)",
      "create table if not exists league_opened (one primary key, time)"};
};

}  // namespace town
