/*
 * Adds or cuts one row or column at an edge of a level. Move stores the old cells under places
 * that do not shift with the corner, builds the lists anew in the new size from that store, and
 * leaves it to JoinPieces to take away or give back pieces that the edge splits.
 */
#include "editor/BoardEdges.h"

#include "editor/Brush.h"

using Data::LevelGameData;

// Column by column, the order of PlaceOf; Move relies on it when it appends records.
static std::vector<Point> CellsOf(const LevelGameData& level) {
  std::vector<Point> cells;
  for (int x = 0; x < level.width; ++x)
    for (int y = 0; y < level.height; ++y) cells.push_back({x, y});
  return cells;
}

void BoardEdges::Move(LevelGameData& level, Direction edge, int outwards) {
  const bool isColumn = edge == Direction::Left || edge == Direction::Right;
  LevelGameData moved = level;
  (isColumn ? moved.width : moved.height) += outwards;
  if (moved.width < 1 || moved.height < 1) return;

  const bool hasFlow = !level.directionInfo.empty();
  for (const Point cell : CellsOf(level)) {
    const std::size_t i = PlaceOf(level, cell);
    cut_[PlaceAt(cell)] = {level.layerInfo[i], level.blockInfo[i], hasFlow ? level.directionInfo[i] : DirectionInfo()};
  }
  // Cutting the left column moves corner_.x from 0 to 1, so the new cell 0 finds what was stored
  // for the old cell 1.
  if (edge == Direction::Left) corner_.x -= outwards;
  if (edge == Direction::Down) corner_.y -= outwards;

  moved.layerInfo.clear(), moved.blockInfo.clear(), moved.directionInfo.clear();
  for (const Point cell : CellsOf(moved)) {
    const auto kept = cut_.find(PlaceAt(cell));
    const Cell record = kept == cut_.end() ? Cell() : kept->second;
    moved.layerInfo.push_back(record.layer);
    moved.blockInfo.push_back(record.block);
    if (hasFlow) moved.directionInfo.push_back(record.way);
  }
  level = std::move(moved);
  JoinPieces(level);
}

// A piece goes with the first of its cells, and is whole again when that comes back.
void BoardEdges::JoinPieces(LevelGameData& level) {
  for (const Point cell : CellsOf(level)) {
    BlockInfo& block = level.blockInfo[PlaceOf(level, cell)];
    // What was painted there in the meantime wins over the kept half.
    if (const auto half = halves_.find(PlaceAt(cell)); half != halves_.end() && block.Is(BlockType::NONE))
      block = half->second;
  }
  // Gathered before any is emptied, because emptying one cell changes the answer for its
  // neighbors.
  std::vector<Point> stumps;
  for (const Point cell : CellsOf(level))
    if (IsStump(level, cell)) stumps.push_back(cell);
  for (const Point cell : stumps) {
    BlockInfo& block = level.blockInfo[PlaceOf(level, cell)];
    halves_[PlaceAt(cell)] = std::exchange(block, {});
  }
}
