#pragma once

#include <functional>

#include "puzzle/level/BoardEnums.h"
#include "puzzle/level/LevelData.h"

// All that an attempt at a level begins with.
struct LevelStart {
  Data::LevelData level;
  bool isEasy = false;  // with the easier colours
  BoosterSlots boosters{};
  bool hasFreeBooster = false;
  int winningStreak = 0;     // its steps, which bring specials
  bool isShownRound = true;  // a board that is larger than the window is seen from its far end first
  // The board stands in its place. The level then waits for SetCloseReadyRibbon.
  std::function<void()> onStanding{};
};
