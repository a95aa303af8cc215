#pragma once

#include <optional>
#include <string>

#include "engine/data/Date.h"
#include "foundation/Singleton.h"

// The champions league: a table of players for each season. What is known of it is kept here; no server runs one yet.
class ChampionsLeagueManager : public Singleton<ChampionsLeagueManager> {
 public:
  enum class State : int { Error, None, Joinable, Progress, Finish, OnlyCanShow };
  struct Season {
    std::string id;
    engine::Date start, end;  // UTC
    int enterableLevel = 0;
  };

  State state = State::None;
  std::optional<Season> season;
  bool hasTable = false;    // the player has joined one
  std::optional<int> rank;  // there
  // The next one to play, and which of the garden's levels that is. Both count from 0.
  int level = 0, targetLevel = 0;

  // What is kept was fetched anew.
  Event<> OnUpdateRankingData;
};
