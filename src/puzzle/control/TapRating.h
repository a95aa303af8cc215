#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <vector>

#include "engine/core/Random.h"
#include "puzzle/level/BoardEnums.h"
#include "utilities/Point.h"

class PuzzleCtrl;

struct HeuristicSpecialType {
  BlockItem item = BlockItem::NONE;
  int rate = 1;
  BOOST_DESCRIBE_CLASS(HeuristicSpecialType, (), (item, rate), (), ())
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
  BOOST_DESCRIBE_CLASS(HeuristicChoice, (),
                       (crushNormalMul, crushItemMul, createItemMul, missionMul, heuristicSpecialTypes), (), ())
};

// How good a tap on each cell of the window would be, row by row from the lowest. These are estimates: nothing in the
// game goes by them.
std::vector<int> RateTaps(const PuzzleCtrl& ctrl, bool isItemArmed, const HeuristicChoice& choice);

// Where somebody would tap who looks no further than the next move; nothing where no tap spends one. With full care (1)
// that is the best tap, one of them if several are; without care (0) any of the better half; between, a coin decides
// which of the two.
std::optional<Point> ChooseTap(const PuzzleCtrl& ctrl, const HeuristicChoice& choice, float care,
                               engine::Random& chance);
