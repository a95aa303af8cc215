#pragma once

#include "foundation/Singleton.h"

// What this run of the program is about: facts and counters that screens share.
class Director : public Singleton<Director> {
 public:
  static constexpr int STARCHEST_COUNT = 20;  // stars that open the chest

  bool IsFirstSession = false;  // the first run since the game was installed

  int TodaySessionCount = 0;  // runs of the program today, this one included
  int LevelClearCount = 0;    // levels won in this run
  // The free booster: whether the next level may offer it, and how often the player has declined.
  bool UseFreeBooster = false;
  int FreeBoosterNoThanksCount = 0;

  // Counts this run among today's, by the server's clock.
  void SetTodaySessionCount();
};
