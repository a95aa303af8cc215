#pragma once

#include <string>
#include <vector>

#include "engine/data/Date.h"

namespace town {

// Somebody who lives here beside the players at the games: a mate in a team, a rival in a race, a place in a ranked
// list. How far he has come follows from the town's clock alone; most of it happens in the evening.
struct Person {
  int number = 0;  // from 0 on
  std::string id, name, country;
  double pace = 0;                       // levels a day
  double starts = 0;                     // days before the town's first
  int goal = 0;                          // where he begins anew
  double skill = 0;                      // stars a level
  int gold = 0, silver = 0, bronze = 0;  // medals of races

  int LevelsWon(engine::Date now) const;
  int Stars(engine::Date now) const;
};

// Since the town was founded, as the evenings count: most of a day's play lies there.
double DaysOfPlay(engine::Date now);

// Always the same 3,000.
const std::vector<Person>& People();

}  // namespace town
