// How blocks travel and where new ones come from.

#include <algorithm>
#include <array>
#include <limits>

#include "foundation/Guard.h"
#include "puzzle/board/BlockGrid.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/Flow.h"
#include "puzzle/level/LevelData.h"
#include "puzzle/level/Move.h"
#include "puzzle/level/ObstacleRules.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/LayerHandler.h"

namespace {

bool Passes(const std::vector<Move>& moves, Point cell) {
  return std::ranges::any_of(moves, [cell](const Move& move) { return move.point == cell; });
}

}  // namespace

bool BlockGrid::IsFixedBlock(const BlockInfo& info) { return IsFixed(info); }

bool BlockGrid::IsFixedLayer(const Ref<LayerHandler>& layer) const {
  return layer && (layer->info.layerType == LayerType::CAGE || layer->info.layerType == LayerType::CAGEAROUND);
}

bool BlockGrid::IsMovingBlock() const try {
  for (const PointList& path : orderMovePoints_)
    for (const Point cell : path)
      if (const Ref<BlockHandler>& block = blocks_[cell])
        if (block->status == BlockStatus::DESTROY || block->moveType != MoveDirectionType::NONE) return true;
  return false;
}
FAILS_WITH(false)

bool BlockGrid::IsMoveSinker() const try {
  for (const PointList& path : orderMovePoints_)
    for (const Point cell : path)
      if (IsExtant(cell) && blocks_[cell]->info.Is(BlockType::SINKER) &&
          blocks_[cell]->moveType != MoveDirectionType::NONE)
        return true;
  return false;
}
FAILS_WITH(false)

// Those furthest along their paths go first, so that the cells they leave are free for those behind.
void BlockGrid::SetMoveBlockPoint() try {
  std::size_t longest = 0;
  for (const PointList& path : orderMovePoints_) longest = std::max(longest, path.size());
  for (std::size_t i = longest; i-- > 0;)
    for (const PointList& path : orderMovePoints_)
      if (i < path.size() && IsExtant(path[i])) SetMovePoint(blocks_[path[i]], {});
}
FAILS_WITH()

void BlockGrid::SetMovePoint(Ref<BlockHandler> block, const std::vector<Move>& bookedMoveList) try {
  if (IsFixed(block->info) || IsFixedLayer(layers_[block->point]) || block->moveType != MoveDirectionType::NONE) return;
  if (block->info.Is(BlockSinker::BIGSINKER)) return MoveBigSinker(block);

  std::vector<Move> moves = bookedMoveList;
  std::vector<Move> overGap;  // a block crosses gaps in the board but never rests in one
  std::size_t reach = std::numeric_limits<std::size_t>::max();
  for (Point cell = block->point;;) {
    const int way = directions_[cell].directionType;
    if (ringEnds_[cell]) reach = std::min(reach, moves.size());
    cell = Step(cell, way);
    if (!blocks_.Contains(cell) || !LeadsOn(way, cell)) break;
    if (blocks_[cell] == block) {  // the flow is a circle, where it would never rest
      moves = bookedMoveList;
      break;
    }
    if (blocks_[cell] || Passes(moves, cell) || Passes(overGap, cell)) break;
    overGap.push_back({cell, DirectionType(way)});
    if (!layers_[cell]) continue;
    if (IsFixedLayer(layers_[cell])) break;
    moves.insert(moves.end(), overGap.begin(), overGap.end());
    overGap.clear();
    if (block->info.Is(BlockType::SINKER) && IsSinkerHole(cell)) break;
  }
  if (moves.size() > reach) moves.erase(moves.begin() + static_cast<std::ptrdiff_t>(reach), moves.end());
  if (!moves.empty()) SetMoveState(block, moves);
}
FAILS_WITH()

// The cells show at once where the block will rest; its view follows.
void BlockGrid::SetMoveState(Ref<BlockHandler> block, const std::vector<Move>& moveList) try {
  // The piece beside it in a big sinker may have taken the old cell by now.
  if (blocks_[block->point] == block) blocks_[block->point] = nullptr;
  block->point = moveList.back().point;
  blocks_[block->point] = block;
  BlockHandler::CoStartMove(this, block, moveList, 0, {});
}
FAILS_WITH()

// ---- big sinkers ----

namespace {

// The cells of a 2 x 2 piece by its lower left one.
constexpr std::array<Point, 4> Quarters(Point anchor) {
  const auto [x, y] = anchor;
  return {{{x, y}, {x, y + 1}, {x + 1, y}, {x + 1, y + 1}}};
}

// The quarters in the order in which they set off, the leading side first.
constexpr std::array<int, 4> LeadingFirst(DirectionType way) {
  switch (way) {
    case DirectionType::UP: return {1, 0, 3, 2};
    case DirectionType::LEFT: return {0, 2, 1, 3};
    case DirectionType::RIGHT: return {2, 0, 3, 1};
    default: return {0, 1, 2, 3};
  }
}

}  // namespace

// The way in which most of a 2 x 2 area flows.
DirectionType BlockGrid::GetDirectionType(Point lowerLeft) const {
  Point steps;
  for (const Point cell : Quarters(lowerLeft))
    if (directions_.Contains(cell)) steps = Step(steps, directions_[cell].directionType);
  return MainWay(steps);
}

void BlockGrid::MoveBigSinker(const Ref<BlockHandler>& anchor) {
  const auto isOpen = [this](Point cell) { return !blocks_[cell] && !IsFixedLayer(layers_[cell]); };
  const auto hasLayer = [this](Point cell) { return bool(layers_[cell]); };

  std::vector<Move> moves;  // of the anchor, to places where all four quarters stand on the board
  PointList walked{anchor->point};
  for (Point cell = anchor->point;;) {
    const DirectionType way = GetDirectionType(cell);
    cell = Step(cell, +way);
    const auto quarters = Quarters(cell);
    if (!std::ranges::all_of(quarters, [this](Point quarter) { return blocks_.Contains(quarter); })) break;
    if (std::ranges::find(walked, cell) != walked.end() || !LeadsOn(+way, cell)) break;
    walked.push_back(cell);

    const auto order = LeadingFirst(way);
    const bool isSideways = way == DirectionType::LEFT || way == DirectionType::RIGHT;
    const Point lead = quarters[static_cast<std::size_t>(order[0])];
    const Point besideLead = isSideways ? Point{lead.x, lead.y + 1} : Point{lead.x + 1, lead.y};
    if (!isOpen(lead) || !isOpen(besideLead)) break;

    if (!hasLayer(lead) || !hasLayer(besideLead)) continue;
    const auto flowsBack = [this, flow = directions_[cell].directionType](Point quarter) {
      return IsReverseDirection(flow, directions_[quarter].directionType);
    };
    if (std::ranges::any_of(quarters, flowsBack)) break;
    if (!std::ranges::all_of(quarters, hasLayer)) continue;
    moves.push_back({cell, way});
    if (std::ranges::any_of(quarters, [this](Point quarter) { return IsSinkerHole(quarter); })) break;
  }
  if (moves.empty()) return;

  const auto from = Quarters(anchor->point);
  std::array<Ref<BlockHandler>, 4> parts;
  for (std::size_t i = 0; i < parts.size(); ++i) parts[i] = blocks_[from[i]];
  for (const int part : LeadingFirst(GetDirectionType(moves.back().point))) {
    std::vector<Move> partMoves = moves;
    for (Move& move : partMoves) move.point = Quarters(move.point)[static_cast<std::size_t>(part)];
    SetMoveState(parts[static_cast<std::size_t>(part)], partMoves);
  }
}

// ---- new blocks ----

void BlockGrid::SetRemainMoveBlockPoint(Ref<SceneObject> parent, const std::vector<int>& rate,
                                        std::vector<int>& spawnIntervals, const Data::LevelData& currentLevel,
                                        const LevelGoals& goals) try {
  for (int& countdown : spawnIntervals) --countdown;
  BlockList entered = FillEntries(parent, rate);
  for (std::size_t i = 0; i < currentLevel.spawnInfo.size(); ++i)
    Spawn(currentLevel.spawnInfo[i], spawnIntervals.at(i), entered, currentLevel, goals);
}
FAILS_WITH()

BlockList BlockGrid::FillEntries(const Ref<SceneObject>& parent, const std::vector<int>& rate) {
  BlockList entered;
  for (const PointList& path : orderMovePoints_)
    for (int made = 0; !blocks_[path.front()]; ++made) {
      const Ref<BlockHandler> block = EnterBlock(parent, path.front(), rate, made);
      if (!block) break;
      entered.push_back(block);
    }
  return entered;
}

// Each further block at an entry begins one cell further out and a moment later.
Ref<BlockHandler> BlockGrid::EnterBlock(const Ref<SceneObject>& parent, Point start, const std::vector<int>& rate,
                                        int made) {
  CreateBlock(parent, start, BlockInfo(+BlockType::NORMAL, 0, 0, +BlockColor::RANDOM), rate, false, false);
  const Ref<BlockHandler> block = blocks_[start];
  if (!block) return {};
  const int offset = blockStartOffset + made;
  block->action = BlockAction::NONACTION;
  block->moveDelay = static_cast<float>(offset - 1) * 0.01f;

  const int way = directions_[start].startDirectionType;
  const Point outside = Step(start, way, -offset);
  const float depth = 0.005f + 0.0002f * static_cast<float>(outside.y);
  block->Object().SetPosition(Coordinate::PuzzleToWorld(outside) + Vec3{0, 0, -depth});

  std::vector<Move> booked;
  for (int steps = made + 1; steps >= 0; --steps) booked.push_back({Step(start, way, -steps), DirectionType(way)});
  SetMovePoint(block, booked);
  return block;
}

// Turns some of the blocks that just entered into the rule's kind: when its countdown has run out, or at once while too
// few are there. A goal's kind comes only as often as the goal still needs it; chameleons are exempt.
void BlockGrid::Spawn(const SpawnInfo& rule, int& countdown, BlockList& entered, const Data::LevelData& currentLevel,
                      const LevelGoals& goals) {
  const BlockInfo kind(rule.blockType, rule.detailType, rule.blockLife, rule.blockColor);
  int present = GetBlockTypeCount(kind);
  if (present >= rule.max) countdown = rule.interval + 1;
  if (countdown >= 1 && present >= rule.min) return;

  const Goal* wanting = nullptr;
  for (const Goal& goal : goals.list)
    if (goal.info.type == kind.blockType && goal.info.detailType == kind.detailType) wanting = &goal;
  if (kind.Is(BlockBlocker::CHAMELEON)) wanting = nullptr;

  for (int left = std::min(rule.spawnCount, rule.max - present); left > 0; --left) {
    if (wanting && wanting->left <= present) return;
    BlockList candidates;
    for (const int column : rule.cols)
      std::ranges::copy_if(entered, std::back_inserter(candidates),
                           [column](const Ref<BlockHandler>& block) { return block->point.x == column; });
    if (rule.cols.empty()) candidates = entered;
    if (candidates.empty()) return;

    const int drawn = World::Current().random.Range(0, static_cast<int>(candidates.size()));
    const Ref<BlockHandler> block = candidates[static_cast<std::size_t>(drawn)];
    std::erase(entered, block);
    BlockInfo info = kind;
    if (rule.spawnColor == SpawnColor::BY_RATE) info.blockColor = block->info.blockColor;
    const std::vector<int>& rate = currentLevel.easyRate.empty() ? currentLevel.rate : currentLevel.easyRate;
    CreateBlock(block->parent, block->point, info, rate, false, false);
    countdown = rule.interval;
    ++present;
  }
}
