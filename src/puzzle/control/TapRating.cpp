/*
 * Estimates what a tap on each cell of the visible window would bring, and picks one for an
 * automatic player. RateTap asks the grid which blocks a tap would take, and RateTaps weighs the
 * counts into one number per cell. ChooseTap takes its rates from PuzzleCtrl and turns each index
 * back into a cell, so both have to agree on the window's corner and the order of cells. Rating
 * may draw random lines from the world's generator, while the choice itself uses the generator
 * passed in.
 */
#include "puzzle/control/TapRating.h"

#include <algorithm>
#include <stdexcept>

#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/views/BubbleMakerHandler.h"
#include "puzzle/views/LayerHandler.h"

namespace {

// All zero: a tap there is no move.
struct TapRating {
  // Is 1 for a possible tap, so that it stays above an impossible one even where all multipliers
  // are 0.
  int touch = 0;
  int crushedNormal = 0, crushedByItem = 0;  // blocks
  int createdItem = 0;                       // the rate of the special that it leaves
  int missions = 0;                          // steps toward the goals
};

int Size(const BlockList& blocks) { return static_cast<int>(blocks.size()); }

// The list needs an entry for NONE too, because RateTap also asks for the rate of a group that
// leaves no special. By default NONE has 1, COL 2 and BIGPOP 11. Of two entries for one kind the
// first counts.
int RateOf(BlockItem item, const HeuristicChoice& choice) {
  const auto type = std::ranges::find(choice.heuristicSpecialTypes, item, &HeuristicSpecialType::item);
  if (type == choice.heuristicSpecialTypes.end()) throw std::runtime_error("a special without a rate");
  return type->rate;
}

// NONE also when a special beside it is worth as much already.
BlockItem GetSpecialType(const BlockGrid& grid, const BlockList& group, const Ref<BlockHandler>& tapped,
                         const HeuristicChoice& choice) {
  if (group.size() < 5) return BlockItem::NONE;
  // Five or six blocks make a line, seven or eight a bomb, nine or more a pinwheel. COL stands for
  // either line.
  const BlockItem made = group.size() >= 9 ? BlockItem::POP : group.size() >= 7 ? BlockItem::BOMB : BlockItem::COL;
  const BlockList neighbors = grid.GetNeighborSpecial(tapped->point.x, tapped->point.y);
  if (neighbors.empty()) return made;
  const BlockItem combined = grid.GetItemComposeType(tapped, made);
  // Each neighbour has to be worth strictly less than the combination. With the default rates, a
  // combined BIGBOMB (8) beats a neighbour that yields a BOMB (4), but not one that already yields
  // a BIGBOMB.
  const bool isWorthIt = std::ranges::all_of(neighbors, [&](const Ref<BlockHandler>& neighbor) {
    return RateOf(grid.GetItemComposeType(neighbor, BlockItem::NONE), choice) < RateOf(combined, choice);
  });
  return isWorthIt ? combined : BlockItem::NONE;
}

// One block can count several times: for itself, for an opened bubble maker and for the layer on
// its cell.
int GetMissionCount(const PuzzleCtrl& ctrl, const BlockList& matchBlocks) {
  BlockGrid& grid = *ctrl.grid;
  int count = 0;
  for (const Ref<BlockHandler>& block : matchBlocks) {
    const Ref<LayerHandler> layer = grid.Layers()[block->point];
    if (const Ref<BlockHandler> main = grid.MainBlock(block)) {
      const BlockInfo& info = main->info;
      // A MARVANE with no life left is not counted as a wanted block.
      const bool isWorn = info.Is(BlockBlocker::MARVANE) && info.blockLife <= 0;
      count += !isWorn && ctrl.Goals().Want(info);
      count += info.Is(BlockBlocker::BUBBLEMAKER) && main->Child<BubbleMakerHandler>()->IsOpened();
      count += ctrl.Goals().Want(layer->info);
    }
    count += layer->info.layerType == LayerType::CAGEAROUND;
    count += grid.IsUpSinker({block});
  }
  // RateTap adds two of these counts, so its sum may still exceed what is left. RateTaps only asks
  // whether the sum reaches it.
  return std::min(count, ctrl.Goals().Left());
}

TapRating RateTap(const PuzzleCtrl& ctrl, Point cell, bool isItemArmed, const HeuristicChoice& choice) {
  BlockGrid& grid = *ctrl.grid;
  // The window may reach beyond the board, so Contains has to come before any access to the cell.
  if (!grid.Blocks().Contains(cell) || !grid.Layers()[cell]) return {};
  const Ref<BlockHandler> block = grid.Blocks()[cell];
  if (!grid.IsExtantBlock(block) || !grid.IsValidTouchLayer(cell, isItemArmed)) return {};

  if (block->info.Is(BlockType::NORMAL)) {
    const BlockList group = grid.GetNormalMatchBlock(block);
    if (group.size() < 2) return {};
    const BlockList side = grid.GetMatchSide(group);
    return {.touch = 1,
            .crushedNormal = Size(group) + Size(side),
            .createdItem = RateOf(GetSpecialType(grid, group, block, choice), choice),
            .missions = GetMissionCount(ctrl, group) + GetMissionCount(ctrl, side)};
  }
  if (!block->info.Is(BlockType::ITEM)) return {};

  const BlockItem kind = grid.GetItemComposeType(block, BlockItem::NONE);
  const bool isExtended = kind == BlockItem::EXTENDCOLROW || kind == BlockItem::EXTENDBOMB;
  BlockList area = grid.GetItemMatchBlock(block, isExtended ? BlockItem::POP : kind);
  // The pinwheel's blocks each become a bomb or a line, whose own area is added. The count is
  // fixed beforehand because area grows in the loop, which would otherwise go on over the added
  // blocks. A block hit by several of them counts each time.
  for (std::size_t i = 0, colored = isExtended ? area.size() : 0; i < colored; ++i) {
    const BlockItem made = kind == BlockItem::EXTENDBOMB ? BlockItem::BOMB : RandomLine();
    std::ranges::copy(grid.GetItemMatchBlock(area[i], made), std::back_inserter(area));
  }
  const BlockList side = kind == BlockItem::POP ? grid.GetMatchSide(area) : BlockList();
  return {.touch = 1,
          .crushedByItem = Size(area) + Size(side),
          .missions = GetMissionCount(ctrl, area) + GetMissionCount(ctrl, side)};
}

// The board is rated as far as it is seen; a larger one scrolls.
constexpr int columns = +MapMAX::WIDTH, rows = +MapMAX::HEIGHT;
// The window is 9 by 11 cells, so the corner lies 4 columns and 5 rows before the current
// position: x = 10 gives 6, x = 3 gives 0.
Point WindowCorner(const BlockGrid& grid) {
  return {std::max(grid.currentPositionX - columns / 2, 0), std::max(grid.currentPositionY - rows / 2, 0)};
}

}  // namespace

std::vector<int> RateTaps(const PuzzleCtrl& ctrl, bool isItemArmed, const HeuristicChoice& choice) {
  const Point corner = WindowCorner(*ctrl.grid);
  const int remaining = ctrl.Goals().Left();
  std::vector<int> rates;
  for (int y = 0; y < rows; ++y)
    for (int x = 0; x < columns; ++x) {
      const TapRating tap = RateTap(ctrl, {corner.x + x, corner.y + y}, isItemArmed, choice);
      // With all multipliers at 1, three blocks without sides, goals or special give 1 + 3 + 1 =
      // 5, the last 1 being the default rate of NONE. In row 2 that becomes 50 - 2 + 11 = 59. Rows
      // differ by 10 at most, so height decides between equal values and can only just make up for
      // one point.
      const int value = tap.touch + choice.crushNormalMul * tap.crushedNormal +
                        choice.crushItemMul * tap.crushedByItem + choice.createItemMul * tap.createdItem +
                        choice.missionMul * tap.missions;
      // Whatever ends the level is best, and lower rows bring more down with them.
      rates.push_back((tap.missions < remaining ? 10 * value : 100000) - y + rows);
    }
  return rates;
}

std::optional<Point> ChooseTap(const PuzzleCtrl& ctrl, const HeuristicChoice& choice, float care,
                               engine::Random& chance) {
  struct RatedTap {
    int rate;
    Point cell;
  };
  std::vector<RatedTap> taps;
  const Point corner = WindowCorner(*ctrl.grid);
  const std::vector<int> rates = ctrl.GetRecommendRates(choice);
  for (int i = 0; i < static_cast<int>(rates.size()); ++i) {
    // Undoes the row-by-row order of RateTaps: index 20 is column 2, row 2 of the window.
    const Point cell{corner.x + i % columns, corner.y + i / columns};
    if (ctrl.IsValidMLPoint(cell)) taps.push_back({rates[static_cast<std::size_t>(i)], cell});
  }
  if (taps.empty()) return {};
  std::ranges::stable_sort(taps, std::greater(), &RatedTap::rate);
  // After the sort the equal best taps stand first, so their count serves as the bound of the
  // draw. For rates 59, 59, 40, 30, 9 a careful choice takes one of the first two, any other one
  // of the first three. Rounding the half up leaves one candidate when there is a single tap.
  const auto best = std::ranges::count(taps, taps.front().rate, &RatedTap::rate);
  const auto betterHalf = (std::ssize(taps) + 1) / 2;
  const bool isCareful = chance.Value() < care;
  return taps[static_cast<std::size_t>(chance.Range(0, static_cast<int>(isCareful ? best : betterHalf)))].cell;
}
