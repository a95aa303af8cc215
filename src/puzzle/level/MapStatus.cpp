/*
 * Decides whether a level that begins is plain, under water or windy, and keeps the answer in the
 * current World. SetMapState first looks for water among spawn rules, goals and blocks, which
 * settles it whatever the arrows say. Otherwise it fills in a missing flow and judges the arrows
 * row by row. Current returns what the last such call left in that World.
 */
#include "puzzle/level/MapStatus.h"

#include <algorithm>

#include "foundation/Guard.h"
#include "foundation/Host.h"
#include "puzzle/level/LevelData.h"

namespace {

bool HoldsWater(const Data::LevelData& level) {
  const auto isWater = [](const auto& record) { return record.blockType == BlockType::WATER; };
  const auto isWaterGoal = [](const MissionInfo& goal) {
    return goal.missionType == MissionType::BLOCK && goal.type == BlockType::WATER;
  };
  return std::ranges::any_of(level.spawnInfo, isWater) || std::ranges::any_of(level.missionInfo, isWaterGoal) ||
         std::ranges::any_of(level.blockInfo, isWater);
}

// Read from the top row down. From the first row that rises somewhere, everything has to rise to count as water.
MapState StateOfFlow(const Data::LevelData& level) {
  const auto wayAt = [&level](int x, int y) {
    const int index = x * level.height + y;
    return DirectionType(level.directionInfo.at(static_cast<std::size_t>(index)).directionType);
  };
  const auto rowHolds = [&](int y, auto matches) {
    for (int x = 0; x < level.width; ++x)
      if (matches(wayAt(x, y))) return true;
    return false;
  };
  const auto isSideways = [](DirectionType way) { return way == DirectionType::LEFT || way == DirectionType::RIGHT; };
  const auto isRising = [](DirectionType way) { return way == DirectionType::UP; };
  const auto isOther = [](DirectionType way) { return way != DirectionType::UP && way != DirectionType::NONE; };

  // A sideways arrow above the first rising row means wind. The second loop starts at the rising
  // row itself, so UP beside LEFT is WIND, too. From the top, DOWN, UP, UP is WATER, but DOWN, UP,
  // DOWN is WIND.
  int y = level.height - 1;
  for (; y >= 0 && !rowHolds(y, isRising); --y)
    if (rowHolds(y, isSideways)) return MapState::WIND;
  if (y < 0) return MapState::NONE;
  for (; y >= 0; --y)
    if (rowHolds(y, isOther)) return MapState::WIND;
  return MapState::WATER;
}

}  // namespace

std::vector<DirectionInfo> PlainFlow(int width, int height) {
  std::vector<DirectionInfo> flow;
  for (int x = 0; x < width; ++x)
    for (int y = 0; y < height; ++y)
      flow.emplace_back(+DirectionType::DOWN, y == height - 1 ? +InDirectionType::DOWN : 0);
  return flow;
}

static MapState& State() { return World::Current().Own<MapState>(); }

MapState MapStatus::Current() { return State(); }

void MapStatus::SetMapState(Data::LevelData& currentLevel) try {
  MapState& state = State();
  // Reset first, so that a level that throws on the way does not keep the state of the one before.
  state = MapState::NONE;
  if (HoldsWater(currentLevel)) {
    state = MapState::WATER;
    return;
  }
  // Has to come before StateOfFlow, whose reads with at() would throw on an empty list.
  if (currentLevel.directionInfo.empty())
    currentLevel.directionInfo = PlainFlow(currentLevel.width, currentLevel.height);
  state = StateOfFlow(currentLevel);
}
FAILS_WITH()
