// What a tap, a special or a booster takes.

#include <algorithm>

#include "foundation/Guard.h"
#include "puzzle/board/BlastPattern.h"
#include "puzzle/board/BlockGrid.h"
#include "puzzle/board/GroupWalk.h"
#include "puzzle/level/ObstacleRules.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/LayerHandler.h"

namespace {

// Linear search by Ref equality; GetMatchSide uses it to keep a block that several popped blocks
// touch from being listed twice.
bool Contains(const BlockList& list, const Ref<BlockHandler>& block) {
  return std::ranges::find(list, block) != list.end();
}

// Both kinds count, so a hit on an ACORNNEIGHBOR is treated like one on the ACORN itself.
bool IsAcorn(const BlockInfo& info) { return info.Is(BlockBlocker::ACORN) || info.Is(BlockBlocker::ACORNNEIGHBOR); }

}  // namespace

// ---- groups ----

// Blocks under a cage, a lock or a dust man neither join nor pass the walk on.
BlockList BlockGrid::GetNormalMatchBlock(Ref<BlockHandler> block) const try {
  const int color = block->info.blockColor;
  return WalkGroup(blocks_, block, [&](Point cell) {
    // The null test comes first because the next line dereferences the block.
    if (!blocks_[cell] || !IsValidMap(cell.x, cell.y)) return false;
    const BlockHandler& next = *blocks_[cell];
    // Blocks that are moving or already marked DESTROY stay out, so a group holds only resting
    // blocks that are still to be taken.
    return next.info.blockColor == color && IsValidNormalTouchBlock(next.info) && next.status != BlockStatus::DESTROY &&
           next.moveType == MoveDirectionType::NONE && IsFree(cell);
  });
}
FAILS_WITH({})

BlockList BlockGrid::GetMatchSide(const BlockList& matchblocks) const try {
  BlockList hits;
  // A lone block does not make a match, so nothing beside it is hit.
  if (matchblocks.size() < 2) return hits;
  // A blocker that touches three of the popped blocks is listed once, an acorn three times, so the
  // number of entries is the number of hits.
  for (const Ref<BlockHandler>& popped : matchblocks)
    for (const Point cell : GetNeighborPoints(popped->point))
      if (const Ref<BlockHandler> hit = GetSideHit(cell, popped->info.blockColor))
        if (IsAcorn(hit->info) || !Contains(hits, hit)) hits.push_back(hit);  // acorns feel every block
  return hits;
}
FAILS_WITH({})

// Who takes the hit when a block of that colour pops beside the cell: its block, the main block of its piece, or
// nobody.
Ref<BlockHandler> BlockGrid::GetSideHit(Point cell, int color) const {
  const Ref<BlockHandler> block = ExtantBlock(cell);
  if (!block || !IsValidMap(cell.x, cell.y) || block->moveType != MoveDirectionType::NONE) return {};
  const BlockInfo& info = block->info;
  // Specials take no hit from a match beside them.
  if (info.Is(BlockType::ITEM)) return {};
  // The layer is asked before the block, since it can shield the block or take part in the hit
  // whatever lies below it.
  switch (LayerTypeOf(cell)) {
    case LayerType::LOCK:
    case LayerType::DUSTMAN: return {};
    // No colour test here: every block that is not a special passes the hit on under this layer.
    case LayerType::CAGEAROUND: return block;
    case LayerType::CAGE:
      // This has to precede the next test, which turns away blockers other than chameleons.
      if (IsAcorn(info)) return block;
      if (info.Is(BlockType::BLOCKER) && !info.Is(BlockBlocker::CHAMELEON)) return {};  // the cage keeps it safe
      // A caged block of another colour is not refused here; it leaves the switch and has to pass
      // IsHitBeside like an uncaged one.
      if (info.blockColor == color) return block;
      break;
    default: break;
  }
  if (!IsHitBeside(info, color)) return {};
  // The hit goes to the main block of the two-by-two piece. Two popped blocks beside different
  // cells of one piece thus yield the same Ref, and GetMatchSide lists it once.
  if (info.Is(BlockBlocker::COLORPOTIONNEIGHBOR))
    return GetTwoByTwoRoot(cell, BlockType::BLOCKER, +BlockBlocker::COLORPOTION);
  if (info.Is(BlockBlocker::MUSHROOMNEIGHBOR))
    return GetTwoByTwoRoot(cell, BlockType::BLOCKER, +BlockBlocker::MUSHROOM);
  return block;
}

// ---- blasts ----

bool BlockGrid::IsValidItemCrushBlock(Point point) const try {
  // A cage can be hit even when no block is tested, and a lock or a dust man refuses whatever lies
  // below; only the other layers leave the answer to the block.
  switch (LayerTypeOf(point)) {
    case LayerType::CAGE:
    case LayerType::CAGEAROUND: return true;
    case LayerType::LOCK:
    case LayerType::DUSTMAN: return false;
    default: return blocks_[point] && IsCrushable(blocks_[point]->info);
  }
}
FAILS_WITH(false)

BlockList BlockGrid::GetItemMatchBlock(Ref<BlockHandler> block) try {
  // GetItemCompose writes a combined kind into detailType, so it has to run before this call for
  // the combined pattern to be used.
  return GetItemMatchBlock(block, BlockItem(block->info.detailType));
}
FAILS_WITH({})

BlockList BlockGrid::GetItemMatchBlock(Ref<BlockHandler> block, BlockItem kind) try {
  const PointList pattern = GetBlastPattern(kind, block->point, blocks_.Width(), blocks_.Height());
  // Without a pattern not even the block itself is taken.
  if (pattern.empty()) return {};
  // The source goes in first and is passed over in the loop, so it is in the list exactly once.
  BlockList taken{block};
  for (const Point cell : pattern) {
    const Ref<BlockHandler> reached = ExtantBlock(cell);
    if (!reached || reached == block || !IsValidMap(cell.x, cell.y) || !IsValidItemCrushBlock(cell)) continue;
    if (IsColorBlast(kind)) {
      // The colour compared is the source's current one, which GetItemCompose may have replaced
      // with the colour of the first POP in the group.
      if (reached->info.blockColor != block->info.blockColor || !IsValidNormalTouchBlock(reached->info)) continue;
      if (kind != BlockItem::POP) TurnIntoItem(cell, kind);
    }
    taken.push_back(reached);
  }
  return taken;
}
FAILS_WITH({})

// The big colour blasts leave a special in place of each block, for the controller to set off.
void BlockGrid::TurnIntoItem(Point cell, BlockItem kind) {
  const Ref<BlockHandler>& block = blocks_[cell];
  // Range leaves out its upper bound, as the indexing in ChangeDustLayer relies on: 0 gives COL
  // and 1 gives ROW. The draw is made for EXTENDBOMB too, so moving it into a branch would change
  // how many numbers are drawn.
  const BlockItem line = World::Current().random.Range(0, 2) == 0 ? BlockItem::COL : BlockItem::ROW;
  block->info.blockType = +BlockType::ITEM;
  block->info.detailType = +(kind == BlockItem::EXTENDBOMB ? BlockItem::BOMB : line);
  // The new type has to be in info by now, as CreateBlock is handed that record. The colour is
  // left as it was.
  CreateBlock(block->parent, cell, block->info, block->rate, false, false);
}

// A booster borrows the pattern of a special without writing to the block's own type; DRILL takes
// just the block, and the kinds not named here take nothing.
BlockList BlockGrid::GetUseItemMatchBlock(Ref<BlockHandler> block, UseItem useItem) try {
  switch (useItem) {
    case UseItem::DRILL: return {block};
    case UseItem::COL: return GetItemMatchBlock(block, BlockItem::COL);
    case UseItem::ROW: return GetItemMatchBlock(block, BlockItem::ROW);
    default: return {};
  }
}
FAILS_WITH({})

// ---- specials that touch ----

namespace {

// What the specials of a group combine into; NONE: nothing.
struct Combination {
  BlockItem kind = BlockItem::NONE;
  int color = 0;  // of the first POP, which decides what the combined special reaches
};

// `firstKind` is what the first of the group counts as.
Combination Combine(const BlockList& group, int firstKind) {
  int pops = 0, bombs = 0, lines = 0, color = 0;
  for (const Ref<BlockHandler>& member : group) {
    const BlockInfo& info = member->info;
    // Only the front of the group can be counted as something other than its detailType, which
    // lets GetItemComposeType try out a kind without writing it to the block.
    const int kind = member == group.front() ? firstKind : info.detailType;
    // The increment inside the test lets only the first POP set the colour.
    if (kind == BlockItem::POP && pops++ == 0) color = info.blockColor;
    if (kind == BlockItem::BOMB) ++bombs;
    if (kind == BlockItem::COL || kind == BlockItem::ROW) ++lines;
  }
  if (group.size() < 2) return {};
  // The order of the tests ranks the combinations. One POP, two BOMBs and a ROW give EXTENDBOMB,
  // because that test comes before the one for BIGBOMB.
  if (pops >= 2) return {BlockItem::BIGPOP, color};
  if (pops == 1 && bombs >= 1) return {BlockItem::EXTENDBOMB, color};
  if (pops == 1 && lines >= 1) return {BlockItem::EXTENDCOLROW, color};
  // From here on no colour is passed, and its default of 0 tells GetItemCompose to keep the
  // block's own.
  if (bombs >= 2) return {BlockItem::BIGBOMB};
  if (bombs == 1 && lines >= 1) return {BlockItem::BIGCOLROW};
  if (lines >= 2) return {BlockItem::COLROW};
  // Reached, for example, by a front that counts as NONE beside a single BOMB: bombs is 1 and
  // lines is 0, so no test holds.
  return {};
}

// detailType is numbered separately for each block type, so it may be read as a BlockItem only
// when the type is ITEM.
int OwnKind(const BlockInfo& info) { return info.Is(BlockType::ITEM) ? info.detailType : +BlockItem::NONE; }

}  // namespace

// Unlike groups of colour, specials also join from outside the window, while they move and under a CAGEAROUND.
BlockList BlockGrid::GetItemGroup(const Ref<BlockHandler>& block) const {
  return WalkGroup(blocks_, block, [this](Point cell) {
    return IsExtant(cell) && blocks_[cell]->info.Is(BlockType::ITEM) &&
           (IsFree(cell) || LayerTypeOf(cell) == LayerType::CAGEAROUND);
  });
}

// Although const, this writes to the shared handler when isChangeState is set. Hints and previews
// pass false and leave the block as it is.
BlockList BlockGrid::GetItemCompose(Ref<BlockHandler> block, bool isChangeState) const try {
  const BlockList group = GetItemGroup(block);
  if (!isChangeState) return group;
  const Combination combination = Combine(group, OwnKind(block->info));
  if (combination.kind == BlockItem::NONE) return group;
  block->info.detailType = +combination.kind;
  if (combination.color != 0) block->info.blockColor = combination.color;
  return group;
}
FAILS_WITH({})

BlockItem BlockGrid::GetItemComposeType(Ref<BlockHandler> block, BlockItem expectType) const try {
  // With an expectType the question is what the block would combine into if it were that kind:
  // BOMB with one ROW in the group gives BIGCOLROW.
  const int countsAs = expectType == BlockItem::NONE ? OwnKind(block->info) : +expectType;
  const Combination combination = Combine(GetItemGroup(block), countsAs);
  return combination.kind == BlockItem::NONE ? BlockItem(block->info.detailType) : combination.kind;
}
FAILS_WITH(BlockItem::NONE)

BlockList BlockGrid::GetNeighborSpecial(int x, int y) const try {
  // Only direct neighbours are listed, and unlike in GetItemGroup neither IsFree nor the layer is
  // asked.
  BlockList specials;
  for (const Point cell : GetNeighborPoints({x, y}))
    if (IsExtant(cell) && blocks_[cell]->info.Is(BlockType::ITEM)) specials.push_back(blocks_[cell]);
  return specials;
}
FAILS_WITH({})

// ---- hints ----

std::vector<BlockList> BlockGrid::GetHintLists() const try {
  std::vector<BlockList> hints;
  // CellGrid hands out references to its values, which std::vector<bool> cannot give, hence char.
  // All flags start at zero.
  CellGrid<char> isUsed(blocks_.Width(), blocks_.Height());
  for (const Point cell : blocks_.Cells()) {
    const Ref<BlockHandler> block = ExtantBlock(cell);
    if (!block || isUsed[cell] || !IsValidMap(cell.x, cell.y) || !IsFree(cell)) continue;
    BlockList group;
    if (block->info.Is(BlockType::NORMAL)) group = GetNormalMatchBlock(block);
    if (block->info.Is(BlockType::ITEM)) group = GetItemCompose(block, false);
    // A lone special can be set off by itself and so counts as a hint; a lone coloured block does
    // not. Other block types leave the group empty and drop out here.
    if (group.size() < 2 && !block->info.Is(BlockType::ITEM)) continue;
    // Marking the members keeps the group from being listed again from its other cells. It has to
    // happen before the move below, which takes the list away.
    for (const Ref<BlockHandler>& member : group) isUsed[member->point] = true;
    hints.push_back(std::move(group));
  }
  return hints;
}
FAILS_WITH({})

void BlockGrid::StartHintAnimation(const BlockList& hintList) try {
  // The list is kept so that StopHintAnimation reaches the same blocks. It replaces the former one
  // without stopping it, so a running hint has to be stopped first.
  currentHintBlocks_ = hintList;
  for (const Ref<BlockHandler>& block : currentHintBlocks_) block->StartHintAnimation();
}
FAILS_WITH()

void BlockGrid::StopHintAnimation() try {
  // The list is not emptied here, so another call goes through the same blocks until a new hint
  // replaces them.
  for (const Ref<BlockHandler>& block : currentHintBlocks_)
    if (block) block->StopHintAnimation();
}
FAILS_WITH()
