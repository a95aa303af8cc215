#pragma once

#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/LevelData.h"

// A level that is played in a world of its own, without being drawn. Every tap goes the way of a player's. The drawings
// must be known, for the board measures itself by them.
class UnseenLevel {
 public:
  UnseenLevel();
  UnseenLevel(const UnseenLevel&) = delete;

  World world;
  Ref<PuzzleCtrl> ctrl;
  Data::LevelData level;

  // Everything but the level itself may be left out.
  void Load(const Data::LevelGameData& data, const BoosterSlots& boosters = {}, bool freeBooster = false,
            int streak = 0);
  void StepFrame() { world.StepSteadily(); }
};
