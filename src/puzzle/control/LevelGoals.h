#pragma once

#include "puzzle/board/BlockGrid.h"

// What the level still wants. Each goal is counted by its view.
class LevelGoals {
 public:
  using Goal = Ref<PuzzleMission>;

  // Shows a view for each goal of the level and hides the others.
  void Begin(const Data::LevelData& level, const MissionList& views);

  bool AreMet() const;
  // Nothing is on its way to a goal any more.
  bool AreAllShown() const;
  // How much is left of them all.
  int Remaining() const;

  // Counts what was destroyed at `start` wherever it counts. Its picture sets off `offset` beside it, `size` cells
  // large.
  void Count(const BlockInfo& info, Vec3 start, Vec3 offset = {}, float size = 1) const;
  void Count(const LayerInfo& info, Vec3 start) const;

  // Those that count blocks, or layers; those that still want such an obstacle.
  MissionList Of(MissionType type) const;
  MissionList Wanting(BlockBlocker kind) const;

 private:
  MissionList goals_;
};
