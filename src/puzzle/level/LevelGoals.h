#pragma once

#include <vector>

#include "puzzle/level/LevelRecords.h"

// One goal of a level that is played.
struct Goal {
  MissionInfo info;
  int left = 0;  // drops the moment something counts, and decides whether the level is won

  bool IsMet() const { return left < 1; }
  bool IsOf(BlockBlocker kind) const;
  bool IsOf(LayerType kind) const;
  // Whether that block or layer counts for it now.
  bool Wants(const BlockInfo& block) const;
  bool Wants(const LayerInfo& layer) const;
};

// What a level still wants.
struct LevelGoals {
  std::vector<Goal> list;  // in the level's order

  LevelGoals() = default;
  explicit LevelGoals(const std::vector<MissionInfo>& missions);

  bool AreMet() const;
  int Left() const;  // of them all
  int BubblesLeft() const;
  bool Want(const BlockInfo& block) const;
  bool Want(const LayerInfo& layer) const;
  // How many still want such an obstacle, whatever its colour.
  int CountWanting(BlockBlocker kind) const;
};
