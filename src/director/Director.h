#pragma once

// What the whole run of the program is about.
class Director {
 public:
  // The level is played in the champions league.
  static inline bool IsChampionsLeague = false;
};
