/*
 * Keeps count of what a level still asks for. Each Goal pairs a mission with the number left, and
 * Wants compares a block or layer with it; LevelGoals asks the same of its whole list. Nothing
 * here lowers `left`: whoever counts a hit has to do so.
 */
#include "puzzle/level/LevelGoals.h"

#include <algorithm>
#include <numeric>

bool Goal::IsOf(BlockBlocker kind) const {
  return info.missionType == MissionType::BLOCK && info.type == BlockType::BLOCKER && info.detailType == kind;
}
bool Goal::IsOf(LayerType kind) const { return info.missionType == MissionType::LAYER && info.type == kind; }

bool Goal::Wants(const BlockInfo& block) const {
  // A goal for RANDOM takes any colour; any other colour must match exactly.
  const bool isColor = info.blockColor == BlockColor::RANDOM || info.blockColor == block.blockColor;
  return !IsMet() && info.missionType == MissionType::BLOCK && block.blockType == info.type &&
         block.detailType == info.detailType && isColor;
}
bool Goal::Wants(const LayerInfo& layer) const {
  return !IsMet() && info.missionType == MissionType::LAYER && layer.layerType == info.type;
}

LevelGoals::LevelGoals(const std::vector<MissionInfo>& missions) {
  // A mission with a count of 0 is met from the start.
  for (const MissionInfo& mission : missions) list.push_back({mission, mission.missionCount});
}

// Without any goals this is true at once.
bool LevelGoals::AreMet() const { return std::ranges::all_of(list, &Goal::IsMet); }
int LevelGoals::Left() const {
  return std::accumulate(list.begin(), list.end(), 0, [](int sum, const Goal& goal) { return sum + goal.left; });
}
int LevelGoals::BubblesLeft() const {
  const auto bubbles = std::ranges::find_if(list, [](const Goal& goal) { return goal.IsOf(LayerType::BUBBLE); });
  return bubbles == list.end() ? 0 : bubbles->left;
}

bool LevelGoals::Want(const BlockInfo& block) const {
  return std::ranges::any_of(list, [&](const Goal& goal) { return goal.Wants(block); });
}
bool LevelGoals::Want(const LayerInfo& layer) const {
  return std::ranges::any_of(list, [&](const Goal& goal) { return goal.Wants(layer); });
}
// Counts goals, not pieces: two unmet goals for the same obstacle in two colours give 2, however
// many pieces each has left.
int LevelGoals::CountWanting(BlockBlocker kind) const {
  return static_cast<int>(
      std::ranges::count_if(list, [kind](const Goal& goal) { return goal.IsOf(kind) && !goal.IsMet(); }));
}
