#pragma once

#include <string>
#include <string_view>

#include "puzzle/level/LevelRecords.h"

// Reads a level as people draw it:
//
//   {
//     "touchLimit": 20,                        // any member of LevelGameData but the cells
//     "rate": [1, 1, 1, 1, 0, 0],              // colours, BLUE first
//     "goals": { "RED": 25, "BRICK": "all" },  // a colour, a block or a layer, and how many
//     "spawns": [{ "kind": "APPLE", "max": 2, "interval": 3 }],   // members of SpawnInfo
//     "legend": {
//       "#": { "kind": "BRICK", "life": 1 },
//       "c": { "kind": "RED", "layer": "CAGE", "layerLife": 1 },
//       "h": { "under": "SINKERHOLE" }
//     },
//     "board": ["..RR.", ".#cc."],             // top row first, a letter for each cell
//     "flow": ["DDDDD", "vvvvv"],              // where blocks do not simply fall
//     "scroll": "DOWN"                         // where a board larger than the window goes on
//   }
//
// Letters that every board knows: '.' a block of any colour, '_' an empty cell, ' ' none, and B R P Y G O for blocks of
// one colour. "kind": "NONE" is an empty cell with something over or under it. A piece that covers 2 x 2 cells is drawn
// on all four. In the flow, v ^ < > are ways, and D U L R the same ways in cells where new blocks enter. What has no
// word or letter can stand as in the record: `missionInfo` before the goals, `directionInfo` in place of the flow. What
// makes no sense throws, with its line where it has one.
Data::LevelGameData ReadLevelText(std::string_view text);

// The goals for which a text says "all": their number follows the board.
std::vector<MissionInfo> GoalsForAll(std::string_view text);
// But for their numbers.
bool IsSameGoal(MissionInfo one, const MissionInfo& other);

// The text of a level that was read from `before` and changed since. Only what changed is written anew: order, letters,
// comments and the word "all" stay, which a goal keeps until it has another number than before. A new level has no text
// before it. Goals of the kinds `forAll` say "all", too, where that is right. Throws for what the text cannot say.
std::string WriteLevelText(const Data::LevelGameData& level, std::string before = {},
                           const std::vector<MissionInfo>& forAll = {});

// A level that nobody has drawn yet: no cell is part of its board.
std::string NewLevelText();
