/*
 * Builds a level's board from cell records, works out the paths along which blocks enter it, and
 * answers basic questions about its cells. The grids share one size and one set of coordinates, so
 * Init replaces them together. Layers come before blocks, because a cell without a layer takes no
 * block, and both directions and layers come before the paths, which are read from them. Paths,
 * ring marks and hole cells are a snapshot that steers the falling: a changed direction or layer
 * reaches them when SetOrderMoveAndSinkerHolePoints runs again.
 */
#include "puzzle/board/BlockGrid.h"

#include <algorithm>

#include "foundation/Debugger.h"
#include "foundation/Guard.h"
#include "puzzle/board/GroupWalk.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/Flow.h"
#include "puzzle/level/MapStatus.h"
#include "puzzle/level/ObstacleRules.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/MarvaneHandler.h"
#include "puzzle/views/PlayDirectionHandler.h"
#include "puzzle/views/Widget.h"

// ---- building ----

void BlockGrid::Init() try {
  // This has to run before the grids are replaced: they hold the references through which the old
  // views, laid out in the old size, are found and destroyed.
  for (const Point cell : layers_.Cells()) {
    LayerDestroy(cell);
    BlockDestroy(cell);
  }
  layers_ = {Coordinate::Now().width, Coordinate::Now().height};
  blocks_ = {Coordinate::Now().width, Coordinate::Now().height};
  directions_ = {Coordinate::Now().width, Coordinate::Now().height};
  ringEnds_ = {Coordinate::Now().width, Coordinate::Now().height};
  for (const Ref<PlayDirectionHandler>& arrows : playDirections_)
    if (arrows) {
      arrows->Destroy();
      World::Current().Destroy(arrows->Object());
    }
  playDirections_.clear();
  marvanes_.clear();

  const BlockList strays = Object().GetBelow<BlockHandler>(true);
  for (const Ref<BlockHandler>& stray : strays) World::Current().Destroy(stray->Object());
  // The list keeps its entries after the loop has destroyed their objects, so the check still sees
  // whether a block had lost its cell.
  Debugger::Assert(strays.empty(), "Block Remain Bug");
}
FAILS_WITH()

void BlockGrid::CreateDirection(Point point, const DirectionInfo& info) try { directions_[point] = info; }
FAILS_WITH()

template <class T>
void BlockGrid::Place(Ref<T> view, const char* name, Vec3 position) {
  SceneObject& object = view->Object();
  object.SetParent(&Object(), SceneObject::Keep::Local);
  object.name = name;
  object.SetPosition(position);
  object.SetScale(Coordinate::Now().sizeX);
}

void BlockGrid::CreateLayer(Point point, const LayerInfo& info, bool isEdit) try {
  // An EMPTY record leaves a layer that is already there untouched; LayerDestroy is what takes one
  // away.
  if (info.layerType == LayerType::EMPTY) return;
  const LayerInfo own = info;  // it may be the view's
  Ref<LayerHandler>& layer = layers_[point];
  if (!layer) {
    layer = Widget::Create<LayerHandler>();
    // Cell (3, 2) gets 0.00023. Up to ten columns no two cells share a depth; from the eleventh on
    // they do, as (10, 0) and (0, 1) both get 0.0001.
    const float depth = 0.00001f * static_cast<float>(point.x) + 0.0001f * static_cast<float>(point.y);
    Place(layer, "layer", Coordinate::PuzzleToWorld(point) + Vec3{0, 0, -depth});
  }
  layer->SetData(own, isEdit);
}
FAILS_WITH()

void BlockGrid::CreateBlock(Ref<SceneObject> parent, Point point, const BlockInfo& info, const std::vector<int>& rate,
                            bool isEdit, bool isForward) try {
  if (!layers_[point] || info.Is(BlockType::NONE)) return;
  const BlockInfo own = info;  // it may be the view's
  // A plain block in row 4 gets 0.0058, an item there 3.0058, and an item placed forward in the
  // editor 13.0058. Blocks of one row and kind share a depth.
  const float depth = 0.005f + 0.0002f * static_cast<float>(point.y) + (own.Is(BlockType::ITEM) ? 3 : 0) +
                      (isEdit && isForward ? 10 : 0);
  const Vec3 position = Coordinate::PuzzleToWorld(point) + Vec3{0, 0, -depth};
  Ref<BlockHandler>& block = blocks_[point];
  // A cell that has a view keeps it and gets a new record. Spawn relies on this to turn a block
  // that has just entered into another kind while it travels.
  if (!block) {
    block = Widget::Create<BlockHandler>();
    Place(block, "block", position);
  } else if (isEdit) {
    block->Object().SetPosition(position);
  }
  block->SetData(parent, point, own, rate, isEdit);
}
FAILS_WITH()

void BlockGrid::LayerDestroy(Point point) try {
  Ref<LayerHandler>& layer = layers_[point];
  if (!layer) return;
  layer->Destroy();
  World::Current().Destroy(layer->Object());
  // From here on the cell is no part of the board, and CreateBlock refuses it.
  layer = nullptr;
}
FAILS_WITH()

void BlockGrid::BlockDestroy(Point point) try {
  Ref<BlockHandler>& block = blocks_[point];
  if (!block) return;
  block->Destroy();
  World::Current().Destroy(block->Object());
  // Falling blocks take a cell as open when its entry is null; one that is merely marked DESTROY
  // still bars the way.
  block = nullptr;
}
FAILS_WITH()

void BlockGrid::SetMarvane() try {
  const auto isMarvane = [this](Point cell) { return blocks_[cell] && blocks_[cell]->info.Is(BlockBlocker::MARVANE); };
  CellGrid<char> isGrouped(blocks_.Width(), blocks_.Height());
  marvanes_.clear();
  for (const Point cell : blocks_.Cells()) {
    // Without the marks a group of three would be listed three times, once from each member.
    if (isGrouped[cell] || !isMarvane(cell)) continue;
    marvanes_.push_back(WalkGroup(blocks_, blocks_[cell], isMarvane));
    for (const Ref<BlockHandler>& member : marvanes_.back()) isGrouped[member->point] = true;
  }

  // The bounds test comes first, because isMarvane reads the grid at that cell.
  const auto covers = [&](int x, int y) { return blocks_.Contains({x, y}) && isMarvane({x, y}); };
  for (const BlockList& group : marvanes_)
    for (const Ref<BlockHandler>& member : group) {
      const auto [x, y] = member->point;
      // Rows count upwards, so u is y + 1. With blockers at (2, 2) and (2, 3) alone, the lower
      // gets just u and the upper just d.
      member->Child<MarvaneHandler>()->SetMarvaneImage({.lu = covers(x - 1, y + 1),
                                                        .u = covers(x, y + 1),
                                                        .ru = covers(x + 1, y + 1),
                                                        .r = covers(x + 1, y),
                                                        .rd = covers(x + 1, y - 1),
                                                        .d = covers(x, y - 1),
                                                        .ld = covers(x - 1, y - 1),
                                                        .l = covers(x - 1, y)});
    }
}
FAILS_WITH()

// ---- entry paths ----

void BlockGrid::SetOrderMoveAndSinkerHolePoints() try {
  orderMovePoints_.clear();
  sinkerHolePoints_.clear();
  // Comes before the loop, since SetAddPath writes start directions and FindRings reads them.
  FindRings();
  for (const Point cell : directions_.Cells()) {
    if (directions_[cell].startDirectionType != InDirectionType::NONE) SetAddPath(cell);
    if (!layers_[cell] || layers_[cell]->info.layerType2 != LayerType2::SINKERHOLE) continue;
    sinkerHolePoints_.push_back(cell);
    layers_[cell]->TurnSinkerHole(DirectionType(directions_[cell].directionType));
  }
}
FAILS_WITH()

bool BlockGrid::LeadsOn(int way, Point next) const {
  const int nextWay = directions_[next].directionType;
  // A bend leads on, as from DOWN into LEFT, but DOWN into UP does not: the block would be sent
  // straight back.
  return nextWay != DirectionType::NONE && !IsReverseDirection(way, nextWay);
}

// Where a flow runs in a ring, one step of it is no way on, or blocks would follow each other for ever.
void BlockGrid::FindRings() {
  ringEnds_ = {directions_.Width(), directions_.Height()};
  CellGrid<int> walks(directions_.Width(), directions_.Height());
  int walk = 0;
  const auto follow = [&](Point cell) {
    for (++walk; walks[cell] == 0;) {
      walks[cell] = walk;
      const int way = directions_[cell].directionType;
      const Point next = Step(cell, way);
      if (!directions_.Contains(next) || !LeadsOn(way, next)) return;
      // A cell met again in the same walk closes a ring; one from an earlier walk is just a
      // junction. For A, B, C, D and back to B, the walk from A marks D.
      if (walks[next] == walk) ringEnds_[cell] = true;
      cell = next;
    }
  };
  // Entries go first so that the cut lies just before the cell where their flow joins the ring,
  // and entering blocks can fill all of it. Starting at C instead would mark B, and blocks from A
  // would stop there.
  for (const Point cell : directions_.Cells())
    if (directions_[cell].startDirectionType != InDirectionType::NONE) follow(cell);
  // Finds the rings that no entry reaches; cells already walked end their walk at once.
  for (const Point cell : directions_.Cells()) follow(cell);
}

// Follows the flow from an entry to its end. Gaps before the first layer move the entry on, gaps within belong to the
// path, and gaps at its end do not.
void BlockGrid::SetAddPath(Point start) {
  const DirectionInfo& entry = directions_[start];
  if (layers_[start] && IsReverseDirection(entry.startDirectionType, entry.directionType)) return;

  CellGrid<char> isWalked(directions_.Width(), directions_.Height());
  PointList path;
  if (layers_[start]) path.push_back(start);
  for (Point cell = start;;) {
    isWalked[cell] = true;
    const int way = directions_[cell].directionType;
    cell = Step(cell, way);
    // The isWalked test ends the walk in a ring, which would otherwise go on for ever.
    if (!directions_.Contains(cell) || isWalked[cell] || !LeadsOn(way, cell)) break;
    if (path.empty() && !layers_[cell]) continue;
    // EnterBlock reads the direction from the path's first cell. Say an entry at (4, 8) flows down
    // and only (4, 6) and (4, 4) have layers: (4, 6) becomes the start with DOWN, and the path is
    // (4, 6), (4, 5), (4, 4).
    if (path.empty()) directions_[cell].startDirectionType = way;
    path.push_back(cell);
  }
  while (!path.empty() && !layers_[path.back()]) path.pop_back();

  // An entry that moved on is met twice.
  const auto beginsAlike = [&](const PointList& other) { return !path.empty() && other.front() == path.front(); };
  if (std::ranges::any_of(orderMovePoints_, beginsAlike)) return;
  // The arrows are made before the path's cells are moved into the list.
  if (MapStatus::Current() == MapState::WIND) CreateDirectionAnimation(path);
  if (!path.empty()) orderMovePoints_.push_back(std::move(path));
}

void BlockGrid::CreateDirectionAnimation(const PointList& points) {
  const Ref<PlayDirectionHandler> arrows = Widget::Create<PlayDirectionHandler>();
  // Lies beyond the depth of about 13 that CreateBlock can reach.
  Place(arrows, "playDirection", {0, 0, -30});
  arrows->SetData(points);
  playDirections_.push_back(arrows);
}

// ---- cells ----

bool BlockGrid::IsExtantBlock(const Ref<BlockHandler>& block) const {
  return block && block->status != BlockStatus::DESTROY;
}

Ref<BlockHandler> BlockGrid::ExtantBlock(Point cell) const {
  const Ref<BlockHandler>& block = blocks_[cell];
  return IsExtantBlock(block) ? block : nullptr;
}

LayerType BlockGrid::LayerTypeOf(Point cell) const {
  const Ref<LayerHandler>& layer = layers_[cell];
  return layer ? LayerType(layer->info.layerType) : LayerType::EMPTY;
}

bool BlockGrid::IsFree(Point cell) const {
  switch (LayerTypeOf(cell)) {
    case LayerType::EMPTY:
    case LayerType::CAGE:
    case LayerType::LOCK:
    case LayerType::DUSTMAN:
    case LayerType::CAGEAROUND: return false;
    // A new layer type counts as free until it is listed above.
    default: return true;
  }
}

bool BlockGrid::IsSinkerHole(Point cell) const {
  return std::ranges::find(sinkerHolePoints_, cell) != sinkerHolePoints_.end();
}

bool BlockGrid::IsValidMap(int x, int y) const {
  // A centre of (4, 5) covers columns 0 to 8 and rows 0 to 10.
  return std::abs(x - currentPositionX) <= 4 && std::abs(y - currentPositionY) <= 5;
}

PointList BlockGrid::GetNeighborPoints(Point point) const try {
  PointList neighbors;
  for (const Point beside : Around(point))
    if (blocks_.Contains(beside)) neighbors.push_back(beside);
  return neighbors;
}
FAILS_WITH({})

bool BlockGrid::IsValidNormalTouchBlock(const BlockInfo& info) {
  return info.Is(BlockType::NORMAL) || info.Is(BlockBlocker::CHAMELEON);
}

bool BlockGrid::IsCaged(Point point) const {
  const LayerType layer = LayerTypeOf(point);
  return layer == LayerType::CAGE || layer == LayerType::CAGEAROUND;
}

// The block must not be null, but the result is when a part finds no main block.
Ref<BlockHandler> BlockGrid::MainBlock(const Ref<BlockHandler>& block) const {
  using enum BlockBlocker;
  for (const auto& [part, main] : {std::pair{ACORNNEIGHBOR, ACORN},
                                   {COLORPOTIONNEIGHBOR, COLORPOTION},
                                   {HIVENEIGHBOR, HIVE},
                                   {MUSHROOMNEIGHBOR, MUSHROOM}})
    if (block->info.Is(part)) return GetTwoByTwoRoot(block->point, BlockType::BLOCKER, +main);
  return block;
}

PointList BlockGrid::GetPiece(Point cell) const {
  const Ref<BlockHandler>& block = blocks_[cell];
  if (!block) return {};
  // MainBlock does not resolve parts of big sinkers, so they are looked up here.
  const Ref<BlockHandler> main = block->info.Is(BlockSinker::BIGSINKERNEIGHBOR)
                                     ? GetTwoByTwoRoot(cell, BlockType::SINKER, +BlockSinker::BIGSINKER)
                                     : MainBlock(block);
  // A part whose main block is gone counts as a single cell.
  if (!main || !IsLarge(main->info)) return {cell};
  const auto [x, y] = main->point;
  return {{x, y}, {x, y + 1}, {x + 1, y}, {x + 1, y + 1}};
}

Ref<BlockHandler> BlockGrid::GetTwoByTwoRoot(Point point, BlockType type, int detailType) const try {
  const auto [x, y] = point;
  // The main block is the lower left one, so a part finds it to the left, diagonally below or
  // beneath. From (4, 5) the search tries (3, 5), (3, 4) and (4, 4).
  for (const Point cell : {Point{x - 1, y}, Point{x - 1, y - 1}, Point{x, y - 1}}) {
    if (!blocks_.Contains(cell) || !blocks_[cell]) continue;
    const BlockInfo& info = blocks_[cell]->info;
    if (info.Is(type) && info.detailType == detailType) return blocks_[cell];
  }
  return {};
}
FAILS_WITH({})
