// Where the obstacles stand and what they do in their turn.

#include <algorithm>

#include "foundation/Guard.h"
#include "puzzle/board/BlockGrid.h"
#include "puzzle/level/Flow.h"
#include "puzzle/level/ObstacleRules.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/BubbleMakerHandler.h"
#include "puzzle/views/LayerHandler.h"

// ---- finding ----

template <class Wanted>
BlockList BlockGrid::FindBlocks(Wanted wanted) const {
  // Results come column by column from the lower left. IsExtant is asked first, so the predicate
  // can take its block by reference without a null test.
  BlockList found;
  for (const Point cell : blocks_.Cells())
    if (IsExtant(cell) && wanted(*blocks_[cell])) found.push_back(blocks_[cell]);
  return found;
}

// Defined in this source file, so only code in it can use the template with predicates of its own.
// Cells without a layer are passed over before the predicate is called.
template <class Wanted>
PointList BlockGrid::FindLayers(Wanted wanted) const {
  PointList found;
  for (const Point cell : layers_.Cells())
    if (layers_[cell] && wanted(*layers_[cell])) found.push_back(cell);
  return found;
}

// Reads the layers as they are at the time of the call. The methods that change layers therefore
// keep points while they work and call this last, so that they return the layers now on the board.
LayerList BlockGrid::LayersAt(const PointList& cells) const {
  LayerList layers;
  for (const Point cell : cells) layers.push_back(layers_[cell]);
  return layers;
}

// Compares type and detail exactly, so unlike GetBlockTypeCount it tells an open strawberry from a
// closed one.
PointList BlockGrid::GetBlockTypePoints(const BlockInfo& info) const try {
  PointList points;
  for (const Ref<BlockHandler>& block : FindBlocks([&](const BlockHandler& other) {
         return other.info.blockType == info.blockType && other.info.detailType == info.detailType;
       }))
    points.push_back(block->point);
  return points;
}
FAILS_WITH({})

// Strawberries count awake or asleep.
int BlockGrid::GetBlockTypeCount(const BlockInfo& info) const {
  // Both sides go through Awake, so asking with either form of a strawberry gives the same number.
  return static_cast<int>(FindBlocks([wanted = Awake(info)](const BlockHandler& block) {
                            const BlockInfo found = Awake(block.info);
                            return found.blockType == wanted.blockType && found.detailType == wanted.detailType;
                          }).size());
}

PointList BlockGrid::GetLayerTypePoints(const LayerInfo& info) const try {
  return FindLayers([&](const LayerHandler& layer) { return layer.info.layerType == info.layerType; });
}
FAILS_WITH({})

PointList BlockGrid::GetLayerType2Points(const LayerInfo& info) const try {
  // Looks at layerType2 alone; what layerType holds in the same cell does not matter.
  return FindLayers([&](const LayerHandler& layer) { return layer.info.layerType2 == info.layerType2; });
}
FAILS_WITH({})

BlockList BlockGrid::GetPopTargetBlockLists(const BlockInfo& info) const try {
  BlockList targets;
  // Runs row by row from the top, left to right, unlike the column order of Cells(), so the first
  // targets are the highest. On a board three high, y goes 2, 1, 0.
  for (int y = blocks_.Height() - 1; y >= 0; --y)
    for (int x = 0; x < blocks_.Width(); ++x) {
      const Ref<BlockHandler> block = ExtantBlock({x, y});
      // The last test also rules out blocks under a lock or a dust man, since
      // IsValidItemCrushBlock refuses those layers.
      if (block && IsValidMap(x, y) && block->info.blockColor == info.blockColor &&
          IsValidNormalTouchBlock(block->info) && IsValidItemCrushBlock({x, y}))
        targets.push_back(block);
    }
  return targets;
}
FAILS_WITH({})

BlockList BlockGrid::GetNormalBlock() const try {
  // A block whose action is no longer ACTION is left out until SetInitAction sets it again;
  // GetChameleon and GetColorPot filter in the same way.
  return FindBlocks([](const BlockHandler& block) {
    return block.info.Is(BlockType::NORMAL) && block.action == BlockAction::ACTION;
  });
}
FAILS_WITH({})

BlockList BlockGrid::GetChameleon() const try {
  return FindBlocks([](const BlockHandler& block) {
    return block.info.Is(BlockBlocker::CHAMELEON) && block.action == BlockAction::ACTION;
  });
}
FAILS_WITH({})

BlockList BlockGrid::GetColorPot() const try {
  return FindBlocks([](const BlockHandler& block) {
    return block.info.Is(BlockBlocker::COLORPOT) && block.action == BlockAction::ACTION;
  });
}
FAILS_WITH({})

BlockList BlockGrid::GetNotChangeFlytrap() const try {
  // Asks flytrapStatus instead of action: a flytrap is listed only while its status is NONE, which
  // SetInitAction restores.
  return FindBlocks([](const BlockHandler& block) {
    return block.info.Is(BlockBlocker::FLYTRAP) && block.flytrapStatus == FlytrapStatus::NONE;
  });
}
FAILS_WITH({})

BlockList BlockGrid::GetNotChangeCrystal() const try {
  // Same rule as for flytraps, with crystalStatus.
  return FindBlocks([](const BlockHandler& block) {
    return block.info.Is(BlockBlocker::CRYSTAL) && block.crystalStatus == CrystalStatus::NONE;
  });
}
FAILS_WITH({})

BlockList BlockGrid::GetButterfly() const try {
  // Neither action nor status is asked, so butterflies are listed at any point of the turn.
  return FindBlocks([](const BlockHandler& block) { return block.info.Is(BlockBlocker::BUTTERFLY); });
}
FAILS_WITH({})

// ---- bubbles ----

// Whether blocks still come to the cell: nothing that stays lies between it and its entry.
bool BlockGrid::IsSupplied(Point cell) const {
  const auto stays = [this](Point passed) {
    return (blocks_[passed] && IsFixed(blocks_[passed]->info)) || IsFixedLayer(layers_[passed]);
  };
  // One open path is enough. Only the cells before the wanted one are tested: on a path A, B, C, D
  // the cell C needs A and B clear, and what stands on C itself does not count. The first cell of
  // a path has nothing before it and is always supplied.
  return std::ranges::any_of(orderMovePoints_, [&](const PointList& path) {
    const auto end = std::ranges::find(path, cell);
    // The end test must come first. For a cell that is not on the path, none_of would run over the
    // whole path and could report a supply that does not exist.
    return end != path.end() && std::none_of(path.begin(), end, stays);
  });
}

bool BlockGrid::IsValidMoveBubble(Point point) const try {
  // Indexing throws for a cell beyond the edge, so callers that step off the board have to ask
  // Contains first.
  const Ref<LayerHandler>& layer = layers_[point];
  if (!IsValidMap(point.x, point.y) || !IsSupplied(point)) return false;
  // The cell needs a layer object that is idle and of type NONE. A layer whose action is BUBBLE
  // already has a bubble coming and is not offered a second time.
  if (!layer || layer->info.layerType != LayerType::NONE || layer->layerAction != LayerAction::NONE) return false;
  // An empty cell can take a bubble; otherwise the block in it decides.
  return !blocks_[point] || TakesBubble(blocks_[point]->info);
}
FAILS_WITH(false)

LayerList BlockGrid::GetTargetPotionBubbles() const try {
  LayerList targets;
  for (const Point cell : layers_.Cells())
    if (IsValidMoveBubble(cell)) targets.push_back(layers_[cell]);
  return targets;
}
FAILS_WITH({})

LayerList BlockGrid::GetTargetBathBubbles(Point point) const try {
  LayerList targets;
  // The middle cell goes first and without IsValidMoveBubble, so it is a target even where a
  // neighbour in the same state would be refused.
  if (layers_[point]) targets.push_back(layers_[point]);
  // Covers the eight cells around the point, so there are at most nine targets. At the corner (0,
  // 0), Contains leaves only (0, 1), (1, 0) and (1, 1).
  for (int x = point.x - 1; x <= point.x + 1; ++x)
    for (int y = point.y - 1; y <= point.y + 1; ++y)
      if (Point{x, y} != point && layers_.Contains({x, y}) && IsValidMoveBubble({x, y}))
        targets.push_back(layers_[{x, y}]);
  return targets;
}
FAILS_WITH({})

int BlockGrid::GetBubbleCount() const try {
  // One predicate covers bubbles that stand and bubbles on their way, so a layer that meets both
  // conditions counts once. GetMissionCells compares this number with the bubbles still wanted.
  return static_cast<int>(FindLayers([](const LayerHandler& layer) {
                            return layer.info.layerType == LayerType::BUBBLE ||
                                   layer.layerAction == LayerAction::BUBBLE;
                          }).size());
}
FAILS_WITH(Fail)

void BlockGrid::DisappearBubbleMaker() try {
  for (const Ref<BlockHandler>& maker :
       FindBlocks([](const BlockHandler& block) { return block.info.Is(BlockBlocker::BUBBLEMAKER); }))
    maker->Child<BubbleMakerHandler>()->Stop({});
}
FAILS_WITH()

// ---- sinkers ----

BlockList BlockGrid::GetFinalSinker() const try {
  BlockList sinkers;
  for (const Point hole : sinkerHolePoints_) {
    // A copy rather than a reference, because it may be replaced by the main block below.
    Ref<BlockHandler> sinker = ExtantBlock(hole);
    if (!sinker || !sinker->info.Is(BlockType::SINKER) || sinker->moveType != MoveDirectionType::NONE ||
        IsFixedLayer(layers_[hole]))
      continue;
    // A big sinker may stand over the hole with any of its cells, but the list has to hold its
    // main block.
    if (sinker->info.Is(BlockSinker::BIGSINKERNEIGHBOR))
      sinker = GetTwoByTwoRoot(hole, BlockType::SINKER, +BlockSinker::BIGSINKER);
    // Two holes under one big sinker lead to the same main block, which is listed once. The null
    // test covers a piece whose main block was not found.
    if (sinker && std::ranges::find(sinkers, sinker) == sinkers.end()) sinkers.push_back(sinker);
  }
  return sinkers;
}
FAILS_WITH({})

LayerList BlockGrid::GetSinkerHole(Ref<BlockHandler> sinker) const try {
  const auto [x, y] = sinker->point;
  PointList cells{{x, y}};
  // The main block is the lower left cell: with it at (3, 0), the piece covers (3, 0), (4, 0), (4,
  // 1) and (3, 1).
  if (sinker->info.Is(BlockSinker::BIGSINKER)) cells = {{x, y}, {x + 1, y}, {x + 1, y + 1}, {x, y + 1}};
  // Cells that are not holes are dropped before LayersAt looks anything up, so the result may be
  // empty.
  std::erase_if(cells, [this](Point cell) { return !IsSinkerHole(cell); });
  return LayersAt(cells);
}
FAILS_WITH({})

std::vector<Ref<SceneObject>> BlockGrid::SinkerHoles() const try {
  std::vector<Ref<SceneObject>> holes;
  // Every hole cell must have a layer, as it is dereferenced without a test.
  for (const Point cell : sinkerHolePoints_) holes.push_back(layers_[cell]->GetSinkerHole());
  return holes;
}
FAILS_WITH({})

// ---- clouds ----

bool BlockGrid::IsActiveCloud(Point cell) const {
  // IsExtant comes first because the later tests dereference the block.
  return IsExtant(cell) && blocks_[cell]->info.Is(BlockBlocker::CLOUD) &&
         blocks_[cell]->action == BlockAction::ACTION && IsFree(cell);
}

PointList BlockGrid::GetCloudNeighbor() const try {
  // Says whether a cloud could spread to the cell: it has to be in the window and either be empty
  // with a layer object or hold a NORMAL block that is not under a CAGEAROUND.
  const auto isOpen = [this](Point cell) {
    if (!IsValidMap(cell.x, cell.y)) return false;
    if (!blocks_[cell]) return bool(layers_[cell]);
    return IsExtant(cell) && blocks_[cell]->info.Is(BlockType::NORMAL) && LayerTypeOf(cell) != LayerType::CAGEAROUND;
  };
  PointList open;
  for (const Point cloud : blocks_.Cells()) {
    if (!IsValidMap(cloud.x, cloud.y) || !IsActiveCloud(cloud)) continue;
    // A cell that lies between two clouds is listed once.
    for (const Point cell : GetNeighborPoints(cloud))
      if (isOpen(cell) && std::ranges::find(open, cell) == open.end()) open.push_back(cell);
  }
  return open;
}
FAILS_WITH({})

DirectionType BlockGrid::GetCloudDirection(Point point) const try {
  // The order settles which cloud counts when several touch the point. The result points from the
  // cell to the cloud: for (3, 4) with a cloud at (2, 4) it is LEFT.
  for (const DirectionType way : {DirectionType::LEFT, DirectionType::RIGHT, DirectionType::DOWN, DirectionType::UP}) {
    const Point cell = Step(point, +way);
    // Step can leave the board at its edge, so Contains is asked before the cell is read.
    if (blocks_.Contains(cell) && IsActiveCloud(cell)) return way;
  }
  return DirectionType::NONE;
}
FAILS_WITH(DirectionType::NONE)

// ---- turns ----

void BlockGrid::SetInitAction() try {
  // Puts all blocks back to the state that GetNormalBlock, GetChameleon, GetColorPot, ChangeMirror
  // and the GetNotChange searches look for; without it, blocks that have left that state stay out
  // of their results.
  for (const Point cell : blocks_.Cells())
    if (const Ref<BlockHandler> block = ExtantBlock(cell)) {
      block->action = BlockAction::ACTION;
      block->flytrapStatus = FlytrapStatus::NONE;
      block->crystalStatus = CrystalStatus::NONE;
    }
}
FAILS_WITH()

void BlockGrid::ChangeLayer(Point cell, LayerType type) {
  const Ref<LayerHandler>& layer = layers_[cell];
  // The type is written before CreateLayer, which is handed this same record. The cell must
  // already have a layer.
  layer->info.layerType = +type;
  CreateLayer(cell, layer->info, false);
}

LayerList BlockGrid::ChangeTrapLayer() try {
  const PointList traps = FindLayers([](const LayerHandler& layer) {
    return layer.info.layerType == LayerType::LOCK || layer.info.layerType == LayerType::UNLOCK;
  });
  // Each trap flips once: open ones lock and locked ones open.
  for (const Point cell : traps)
    ChangeLayer(cell, LayerTypeOf(cell) == LayerType::LOCK ? LayerType::UNLOCK : LayerType::LOCK);
  // Blocks are refreshed only if a trap has changed, and before the layers are returned.
  if (!traps.empty()) InitStates();
  return LayersAt(traps);
}
FAILS_WITH({})

LayerList BlockGrid::GetDustLayers() const try { return LayersAt(GetLayerTypePoints({+LayerType::DUSTMAN, 0, 0})); }
FAILS_WITH({})

PointList BlockGrid::GetValidDustManPoints() const try {
  // A dust man can move only onto a block inside the window whose layer is of type NONE.
  PointList points = GetLayerTypePoints({+LayerType::NONE, 0, 0});
  std::erase_if(points, [this](Point cell) { return !IsExtant(cell) || !IsValidMap(cell.x, cell.y); });
  return points;
}
FAILS_WITH({})

// A dust man who moves to a cell that is still to come moves once more.
LayerList BlockGrid::ChangeDustLayer() try {
  PointList changed;
  for (const Point cell : layers_.Cells()) {
    if (LayerTypeOf(cell) != LayerType::DUSTMAN) continue;
    // Searched anew for each dust man, because the one before has filled one cell and freed
    // another.
    const PointList targets = GetValidDustManPoints();
    if (targets.empty()) continue;
    // The upper bound is left out, so five targets give 0 to 4. An empty list was passed over
    // above and never reaches the draw.
    const int drawn = World::Current().random.Range(0, static_cast<int>(targets.size()));
    const Point target = targets[static_cast<std::size_t>(drawn)];
    // The target cannot be the dust man's own cell, since targets have a layer of type NONE;
    // clearing the old cell next therefore never undoes this.
    ChangeLayer(target, LayerType::DUSTMAN);
    ChangeLayer(cell, LayerType::NONE);
    // Both ends of the move are recorded. A dust man who goes from (0, 0) to (2, 1) and then on to
    // (3, 3) leaves four entries, with (2, 1) among them twice.
    changed.insert(changed.end(), {cell, target});
  }
  if (!changed.empty()) InitStates();
  return LayersAt(changed);
}
FAILS_WITH({})

BlockList BlockGrid::ChangeMirror() try {
  // The strawberries are gathered before any is changed, so each flips once in a call.
  const BlockList strawberries = FindBlocks([](const BlockHandler& block) {
    return (block.info.Is(BlockBlocker::STRAWBERRYCLOSE) || block.info.Is(BlockBlocker::STRAWBERRYOPEN)) &&
           block.action == BlockAction::ACTION;
  });
  for (const Ref<BlockHandler>& block : strawberries) {
    // Read before detailType is overwritten on the next line.
    const bool isOpen = block->info.Is(BlockBlocker::STRAWBERRYOPEN);
    block->info.detailType = +(isOpen ? BlockBlocker::STRAWBERRYCLOSE : BlockBlocker::STRAWBERRYOPEN);
    CreateBlock(block->parent, block->point, block->info, block->rate, false, false);
  }
  return strawberries;
}
FAILS_WITH({})
