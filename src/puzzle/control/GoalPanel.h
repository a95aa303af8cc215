#pragma once

#include "foundation/Host.h"
#include "puzzle/level/LevelGoals.h"

namespace Data {
struct LevelData;
}
class PuzzleMission;

// Counts the level's goals, and lets their pictures follow.
class GoalPanel {
 public:
  // Shows a view for each goal of the level and hides the others.
  void Begin(const Data::LevelData& level, const std::vector<Ref<PuzzleMission>>& views);

  const LevelGoals& Goals() const { return goals_; }
  bool AreMet() const { return goals_.AreMet(); }
  // Nothing is on its way to a goal any more.
  bool AreAllShown() const;

  // Counts what was destroyed at `start` wherever it counts. Its picture sets off after `delay` seconds from `offset`
  // beside it, `size` cells large.
  void Count(const BlockInfo& info, Vec3 start, Vec3 offset = {}, float size = 1, float delay = 0);
  void Count(const LayerInfo& info, Vec3 start);

  // The board has more to clear now.
  void CountBubbles(int onBoard);
  void AddCloud();

 private:
  LevelGoals goals_;
  std::vector<Ref<PuzzleMission>> views_;  // one for each
};
