#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "puzzle/level/LevelRecords.h"

namespace engine {
class Json;
}

// The words and letters in which people draw levels (LevelText.h).

// What a letter of the board stands for.
struct DrawnCell {
  BlockInfo block;
  LayerInfo layer;
  friend bool operator==(const DrawnCell&, const DrawnCell&) = default;
};
using Legend = std::map<char, DrawnCell>;

// The letters that every board knows, and those of its own.
Legend ReadLegend(const engine::Json* json);

// "RED", "BOMB", "BRICK", "WATER"; NONE for an empty cell.
std::optional<BlockInfo> BlockNamed(std::string_view name);
// The same words, and those of layers.
std::optional<MissionInfo> GoalNamed(std::string_view name);

// The word for a goal's kind. Throws when there is none.
std::string WordOf(const MissionInfo& goal);

// The flow's letters.
extern const std::map<char, DirectionInfo> waysByLetter;

// The kind that stands on the other three cells of a 2 x 2 piece, if it is one.
std::optional<BlockInfo> NeighborOf(const BlockInfo& block);

// How often the board as drawn counts for a goal.
int CountOnBoard(const MissionInfo& goal, const Data::LevelGameData& level);
// Gives as many as are wanted, so that "all" says nothing.
bool IsEndless(const MissionInfo& goal);
