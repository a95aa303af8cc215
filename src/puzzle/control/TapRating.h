#pragma once

#include <vector>

#include "puzzle/level/BoardEnums.h"

class PuzzleCtrl;

struct HeuristicSpecialType {
  BlockItem item = BlockItem::NONE;
  int rate = 1;
};

// How the automatic player weighs what a tap brings.
struct HeuristicChoice {
  int crushNormalMul = 1;  // each block that a group takes
  int crushItemMul = 1;    // each block that a special takes
  int createItemMul = 1;   // the rate of the special that a group leaves
  int missionMul = 1;      // each step toward a goal
  std::vector<HeuristicSpecialType> heuristicSpecialTypes = EveryKindByStrength();

 private:
  static std::vector<HeuristicSpecialType> EveryKindByStrength() {
    std::vector<HeuristicSpecialType> types;
    for (int kind = 0; kind <= +BlockItem::BIGPOP; ++kind) types.push_back({BlockItem(kind), kind + 1});
    return types;
  }
};

// How good a tap on each cell of the window would be, row by row from the lowest. These are estimates: nothing in the
// game goes by them.
std::vector<int> RateTaps(const PuzzleCtrl& ctrl, bool isItemArmed, const HeuristicChoice& choice);
