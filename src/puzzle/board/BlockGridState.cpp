// What the settled board shows and whether it holds a move.

#include <algorithm>

#include "foundation/Guard.h"
#include "puzzle/board/BlockGrid.h"
#include "puzzle/level/LevelData.h"
#include "puzzle/level/ObstacleRules.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/LayerHandler.h"

namespace {

// The special that a group of that many blocks leaves.
BlockItem ItemOfGroup(std::size_t blocks) {
  // The tests run from the largest group down, so the first that holds decides: 8 blocks give
  // BOMB, 6 give COL and 4 give nothing.
  if (blocks >= 9) return BlockItem::POP;
  if (blocks >= 7) return BlockItem::BOMB;
  if (blocks == 6) return BlockItem::COL;
  if (blocks == 5) return BlockItem::ROW;
  return BlockItem::NONE;
}

}  // namespace

// ---- previews ----

// A group is looked at once, from its first block; the others are marked by then.
void BlockGrid::SetBlockState(int level, bool isClear) try {
  // Leaves before anything is touched, so not even InitStates runs.
  if (isClear) return;
  const auto show = [](const BlockList& group, BlockItem look) {
    for (const Ref<BlockHandler>& member : group) member->SetState(look);
  };
  for (const Point cell : blocks_.Cells()) {
    const Ref<BlockHandler> block = ExtantBlock(cell);
    if (!block) continue;
    if (!IsValidMap(cell.x, cell.y)) {
      block->SetState(BlockItem::NONE);
    } else if (block->statusChange == BlockStatusChange::CHANGE) {
      // A block that is marked as changing keeps the look it was given; this also spares the walk
      // for the rest of a group already shown.
      continue;
    } else if (block->info.Is(BlockType::NORMAL) && IsFree(cell)) {
      const BlockList group = GetNormalMatchBlock(block);
      // All members get the look of the special that their number would leave. Below level -1 the
      // group is still walked, but no special is shown.
      show(group, level >= -1 ? ItemOfGroup(group.size()) : BlockItem::NONE);
    } else if (block->info.Is(BlockType::ITEM) && IsFree(cell)) {
      // Passing false keeps the preview from writing the combined kind into the block.
      const BlockList group = GetItemCompose(block, false);
      // Any two or more specials that touch get the same look, whichever combination they would
      // make.
      show(group, group.size() >= 2 ? BlockItem::COLROW : BlockItem::NONE);
    } else {
      block->SetState(BlockItem::NONE);
    }
  }
  // Runs only after the whole sweep, because the sweep relies on statusChange to pass over blocks
  // it has handled.
  InitStates();
}
FAILS_WITH()

void BlockGrid::InitBlockState() try {
  // Only coloured blocks and specials are set back; obstacles keep their look but still go through
  // InitStates.
  for (const Point cell : blocks_.Cells())
    if (const Ref<BlockHandler> block = ExtantBlock(cell))
      if (block->info.Is(BlockType::NORMAL) || block->info.Is(BlockType::ITEM)) block->SetState(BlockItem::NONE);
  InitStates();
}
FAILS_WITH()

void BlockGrid::InitStates() {
  for (const Point cell : blocks_.Cells())
    if (IsExtant(cell)) blocks_[cell]->InitState();
}

void BlockGrid::SetDownColor(const BlockList& matchBlocks) try {
  for (const Ref<BlockHandler>& block : matchBlocks) block->SetDownColor();
}
FAILS_WITH()

void BlockGrid::SetUpColor(const BlockList& matchBlocks) try {
  for (const Ref<BlockHandler>& block : matchBlocks) block->SetUpColor();
}
FAILS_WITH()

// ---- moves that are left ----

bool BlockGrid::IsTouchable(Point cell) const {
  // The window is not tested here. CheckValid and FindPossibleMove add IsValidMap themselves,
  // while IsGameOverMap means the whole board.
  return IsExtant(cell) && IsValidNormalTouchBlock(blocks_[cell]->info) && IsFree(cell);
}

bool BlockGrid::CheckValid() const try {
  for (const Point cell : blocks_.Cells()) {
    if (!IsValidMap(cell.x, cell.y) || !IsExtant(cell) || !IsFree(cell)) continue;
    // A special can be set off alone, so one free special in the window is a move.
    if (blocks_[cell]->info.Is(BlockType::ITEM)) return true;
    // IsTouchable spares the walk for blocks that could not start a group. Two of one colour are
    // enough.
    if (IsTouchable(cell) && GetNormalMatchBlock(blocks_[cell]).size() >= 2) return true;
  }
  return false;
}
FAILS_WITH(false)

// A special anywhere can still change the board, and two neighbours of any colour may match after a shuffle.
bool BlockGrid::IsGameOverMap() const try {
  for (const Point cell : blocks_.Cells()) {
    // Neither the window nor the layer is asked, so even a special under a lock keeps the game
    // going.
    if (IsExtant(cell) && blocks_[cell]->info.Is(BlockType::ITEM)) return false;
    if (!IsTouchable(cell)) continue;
    // Colours are not compared. Touchable blocks at (0, 0) and (2, 0) with nothing touchable
    // beside them mean the game is over, as no shuffle can bring them together.
    for (const Point beside : GetNeighborPoints(cell))
      if (IsTouchable(beside)) return false;
  }
  return true;
}
FAILS_WITH(false)

void BlockGrid::ResetBlock(bool isShuffleItem, const std::vector<int>& easyRate) try {
  for (const Point cell : blocks_.Cells()) {
    const Ref<BlockHandler> block = ExtantBlock(cell);
    // Blocks outside the window are redrawn too, while those that are not free keep their colour.
    if (!block || !block->info.Is(BlockType::NORMAL) || !IsFree(cell)) continue;
    block->info.blockColor = +BlockColor::RANDOM;
    // The easier rate replaces the block's own and is not put back after the shuffle. An empty
    // easyRate leaves the old one.
    if (isShuffleItem && !easyRate.empty()) block->rate = easyRate;
    CreateBlock(block->parent, cell, block->info, block->rate, false, false);
  }
}
FAILS_WITH()

std::optional<std::pair<Point, Point>> BlockGrid::FindPossibleMove() const {
  for (const Point cell : blocks_.Cells()) {
    // The first of the pair has to be NORMAL because MakeMove recolours it; the second only lends
    // its colour and need only be touchable.
    if (!IsValidMap(cell.x, cell.y) || !IsTouchable(cell) || !blocks_[cell]->info.Is(BlockType::NORMAL)) continue;
    for (const Point beside : GetNeighborPoints(cell))
      if (IsValidMap(beside.x, beside.y) && IsTouchable(beside)) return {{cell, beside}};
  }
  return {};
}

// Makes a match by giving one block the colour of its neighbour. It returns false without changing
// anything when no two such blocks touch in the window, and it does not ask whether a move exists
// already.
bool BlockGrid::MakeMove() try {
  const auto move = FindPossibleMove();
  if (!move) return false;
  const Ref<BlockHandler>& block = blocks_[move->first];
  block->info.blockColor = blocks_[move->second]->info.blockColor;
  CreateBlock(block->parent, move->first, block->info, block->rate, false, false);
  return true;
}
FAILS_WITH(false)

bool BlockGrid::IsValidTouchLayer(Point point, bool useItem) const try {
  // Caged blocks answer only when a booster is used; a lock or a dust man refuses both a tap and a
  // booster.
  switch (LayerTypeOf(point)) {
    case LayerType::NONE:
    case LayerType::BUBBLE:
    case LayerType::UNLOCK: return true;
    case LayerType::CAGE:
    case LayerType::CAGEAROUND: return useItem;
    default: return false;
  }
}
FAILS_WITH(false)

bool BlockGrid::IsUpSinker(const BlockList& matchBlocks) const try {
  // Looks up the column from each block. The increment in the condition skips the block's own
  // cell: from y 6 on a board nine high, it tests 7 and 8.
  return std::ranges::any_of(matchBlocks, [this](const Ref<BlockHandler>& block) {
    for (Point above = block->point; ++above.y < blocks_.Height();)
      if (IsExtant(above) && blocks_[above]->info.Is(BlockType::SINKER)) return true;
    return false;
  });
}
FAILS_WITH(false)

// ---- goals on a board that scrolls ----

PointList BlockGrid::GetMissionCells(const LevelGoals& goals) const {
  // Frogs hold the window while they still have bubbles to blow, and so do those on their way.
  const bool areFrogsOpen = goals.BubblesLeft() > GetBubbleCount();
  // With 5 bubbles left and 4 on the board, the makers count as goal cells; with 5 on the board
  // they no longer do, but bubbles on their way still count.
  const auto brings = [&](Point cell) {
    return (areFrogsOpen && IsExtant(cell) && blocks_[cell]->info.Is(BlockBlocker::BUBBLEMAKER)) ||
           (layers_[cell] && layers_[cell]->layerAction == LayerAction::BUBBLE);
  };
  PointList cells;
  // The reasons are joined in one test, so a cell that meets several is listed once.
  for (const Point cell : blocks_.Cells())
    if (brings(cell) || (IsExtant(cell) && goals.Want(Awake(blocks_[cell]->info))) ||
        (layers_[cell] && goals.Want(layers_[cell]->info)))
      cells.push_back(cell);
  return cells;
}

std::optional<int> BlockGrid::GetFinalMissionX(const LevelGoals& goals, MapMove mapMove) const try {
  // An empty result stands both for a move along the other axis and for a board with no goal cells
  // left.
  if (mapMove != MapMove::LEFT && mapMove != MapMove::RIGHT) return {};
  const PointList cells = GetMissionCells(goals);
  if (cells.empty()) return {};
  // For a range, minmax returns copies of the two points, so they do not depend on the list. With
  // goal cells at x 2, 5 and 7, LEFT gives 7 and RIGHT gives 2.
  const auto [first, last] = std::ranges::minmax(cells, {}, &Point::x);
  return mapMove == MapMove::LEFT ? last.x : first.x;
}
FAILS_WITH({})

std::optional<int> BlockGrid::GetFinalMissionY(const LevelGoals& goals, MapMove mapMove) const try {
  if (mapMove != MapMove::DOWN && mapMove != MapMove::UP) return {};
  const PointList cells = GetMissionCells(goals);
  if (cells.empty()) return {};
  const auto [first, last] = std::ranges::minmax(cells, {}, &Point::y);
  // The same choice along y: DOWN gives the highest goal cell and UP the lowest.
  return mapMove == MapMove::DOWN ? last.y : first.y;
}
FAILS_WITH({})

bool BlockGrid::IsActiveMask(int x, int y, MapMask mapMask, int index) const try {
  // The cell is found from index along the axis of the mask and from the given x or y across it:
  // DOWN with x 3 and index 8 looks at (3, 2).
  Point beyond;
  switch (mapMask) {
    case MapMask::NONE: return false;
    case MapMask::DOWN: beyond = {x, index - 6}; break;
    case MapMask::UP: beyond = {x, index + 6}; break;
    case MapMask::LEFT: beyond = {index - 5, y}; break;
    case MapMask::RIGHT: beyond = {index + 5, y}; break;
  }
  // Contains comes first because the cell may lie off the board, where indexing throws.
  return layers_.Contains(beyond) && layers_[beyond];
}
FAILS_WITH(false)
