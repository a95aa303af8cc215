/*
 * Applies a brush to the level's records, which are parallel lists indexed by PlaceOf. A 2 x 2
 * piece holds its own block in the lower left, its main cell, and the block that NeighborOf names
 * in the other three. MainCell leads from any part back to the main one, and painting, erasing and
 * IsStump rest on it. An empty directionInfo stands for the plain flow, and SetWay keeps it that
 * way whenever the ways are plain.
 */
#include "editor/Brush.h"

#include <algorithm>
#include <array>

#include "puzzle/level/LevelWords.h"
#include "puzzle/level/MapStatus.h"
#include "puzzle/level/ObstacleRules.h"

using Data::LevelGameData;

namespace {

const BlockInfo plainBlock(+BlockType::NORMAL, 0, 0, +BlockColor::RANDOM);

// HasCell has to come first, since it keeps PlaceOf from pointing at another cell or past the
// list.
bool IsOnBoard(const LevelGameData& level, Point cell) {
  return HasCell(level, cell) && level.layerInfo[PlaceOf(level, cell)].layerType != LayerType::EMPTY;
}

std::array<Point, 4> PieceFrom(Point main) {
  return {main, {main.x, main.y + 1}, {main.x + 1, main.y}, {main.x + 1, main.y + 1}};
}

// Type and detail alone decide; parts of one piece may differ in their other fields.
bool IsOfKind(const BlockInfo& one, const BlockInfo& other) {
  return one.blockType == other.blockType && one.detailType == other.detailType;
}

// The main cell of the 2 x 2 piece that covers this one, or nothing.
std::optional<Point> MainCell(const LevelGameData& level, Point cell) {
  // These are the places from which a piece can reach the cell: for {5, 5} they are {5, 5}, {4,
  // 5}, {5, 4} and {4, 4}.
  for (const Point main : {cell, {cell.x - 1, cell.y}, {cell.x, cell.y - 1}, {cell.x - 1, cell.y - 1}}) {
    if (!HasCell(level, main)) continue;
    const auto neighbor = NeighborOf(level.blockInfo[PlaceOf(level, main)]);
    // A main cell belongs to its own piece. Any other cell must also hold the matching neighbor
    // block, or an ordinary block beside a piece would count as part of it.
    if (neighbor && (main == cell || IsOfKind(level.blockInfo[PlaceOf(level, cell)], *neighbor))) return main;
  }
  return {};
}

void RemovePiece(LevelGameData& level, Point main) {
  for (const Point part : PieceFrom(main))
    if (HasCell(level, part)) level.blockInfo[PlaceOf(level, part)] = {};
}

// The four cells are not checked here, so CanPaint must have passed before. The main block is
// written last because PieceFrom includes its cell.
void PaintBlock(LevelGameData& level, const BlockInfo& block, Point cell) {
  if (const auto neighbor = NeighborOf(block))
    for (const Point part : PieceFrom(cell)) level.blockInfo[PlaceOf(level, part)] = *neighbor;
  level.blockInfo[PlaceOf(level, cell)] = block;
}

void SetWay(LevelGameData& level, const Brush& brush, Point cell, int way) {
  if (!HasCell(level, cell)) return;
  // The list is written out in full before single records change, and dropped again below if the
  // result equals the plain flow.
  if (level.directionInfo.empty()) level.directionInfo = PlainFlow(level.width, level.height);
  const auto [lowest, highest] = brush.AreaFrom(level, cell);
  for (int x = lowest.x; x <= highest.x; ++x)
    for (int y = lowest.y; y <= highest.y; ++y) {
      DirectionInfo& record = level.directionInfo[PlaceOf(level, {x, y})];
      (brush.kind == Brush::Kind::Flow ? record.directionType : record.startDirectionType) = way;
    }
  if (level.directionInfo == PlainFlow(level.width, level.height)) level.directionInfo.clear();
}

}  // namespace

bool HasCell(const LevelGameData& level, Point cell) {
  return cell.x >= 0 && cell.y >= 0 && cell.x < level.width && cell.y < level.height;
}

// A cell outside can give a valid index of another: with a height of 9, {2, 3} gives 21, but {0,
// 9} gives 9, which is {1, 0}. Ask HasCell first.
std::size_t PlaceOf(const LevelGameData& level, Point cell) {
  return static_cast<std::size_t>(cell.x * level.height + cell.y);
}

Brush::Area Brush::AreaFrom(const LevelGameData& level, Point cell) const {
  if (kind == Kind::Block && NeighborOf(block)) return {cell, {cell.x + 1, cell.y + 1}};
  if ((kind != Kind::Flow && kind != Kind::Entry) || !takesLine || way == DirectionType::NONE) return {cell, cell};
  // Blocks that fall or rise change it in their whole row, others in their column.
  if (way == DirectionType::DOWN || way == DirectionType::UP) return {{0, cell.y}, {level.width - 1, cell.y}};
  return {{cell.x, 0}, {cell.x, level.height - 1}};
}

bool Brush::CanPaint(const LevelGameData& level, Point cell) const {
  if (kind == Kind::Gate) return IsOnBoard(level, cell);
  if (kind != Kind::Block) return HasCell(level, cell);
  // A cell covered by a piece refuses any new block, whereas a single block may be painted over.
  const auto isFree = [&level](Point place) { return IsOnBoard(level, place) && !MainCell(level, place); };
  return NeighborOf(block) ? std::ranges::all_of(PieceFrom(cell), isFree) : isFree(cell);
}

void Brush::Paint(LevelGameData& level, Point cell) const {
  if (!CanPaint(level, cell)) return;
  const std::size_t place = PlaceOf(level, cell);
  LayerInfo& record = level.layerInfo[place];
  switch (kind) {
    case Kind::Layer:
      // The second layer type is carried over, so a gate stays when the layer beneath it is
      // repainted.
      record = {layer.layerType, layer.layerLife, record.layerType2};
      // A cell that has just joined the board would otherwise stay without a block.
      if (level.blockInfo[place].Is(BlockType::NONE)) level.blockInfo[place] = plainBlock;
      return;
    case Kind::Gate: record.layerType2 = +LayerType2::SINKERHOLE; return;
    case Kind::Block: return PaintBlock(level, block, cell);
    case Kind::Flow:
    case Kind::Entry: return SetWay(level, *this, cell, way);
  }
}

void Brush::Erase(LevelGameData& level, Point cell) const {
  if (!HasCell(level, cell)) return;
  const std::size_t place = PlaceOf(level, cell);
  const auto piece = MainCell(level, cell);
  switch (kind) {
    case Kind::Layer:  // the cell is no part of the board any more
      // The piece goes as a whole, whichever of its cells is erased, since it cannot stand on a
      // missing cell.
      if (piece) RemovePiece(level, *piece);
      level.layerInfo[place] = {+LayerType::EMPTY, 0, 0};
      level.blockInfo[place] = {};
      return;
    case Kind::Gate: level.layerInfo[place].layerType2 = +LayerType2::NONE; return;
    case Kind::Block:
      // A piece is erased from its main cell only; on its other three cells nothing happens.
      if (piece == cell) return RemovePiece(level, cell);
      if (!piece) level.blockInfo[place] = {};
      return;
    case Kind::Flow:
    // The area still follows the brush's own way, so erasing clears the same line that painting
    // would fill.
    case Kind::Entry: return SetWay(level, *this, cell, +DirectionType::NONE);
  }
}

bool IsStump(const LevelGameData& level, Point cell) {
  const BlockInfo& block = level.blockInfo[PlaceOf(level, cell)];
  const auto main = MainCell(level, cell);
  // Without a main cell, a wide block is a leftover, except for MARVANE.
  if (!main) return IsWide(block) && !block.Is(BlockBlocker::MARVANE);
  return !std::ranges::all_of(PieceFrom(*main),
                              [&](Point part) { return HasCell(level, part) && MainCell(level, part) == main; });
}

void FillEmptyBoard(LevelGameData& level) {
  // A single block anywhere means that the level has been worked on, and then its empty cells are
  // left alone.
  if (std::ranges::any_of(level.blockInfo, [](const BlockInfo& block) { return !block.Is(BlockType::NONE); })) return;
  for (std::size_t i = 0; i < level.layerInfo.size(); ++i) {
    if (level.layerInfo[i].layerType != LayerType::EMPTY) continue;
    level.layerInfo[i] = {};
    level.blockInfo[i] = plainBlock;
  }
}
