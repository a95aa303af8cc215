#include "editor/Brush.h"

#include <algorithm>
#include <array>

#include "puzzle/level/LevelWords.h"
#include "puzzle/level/MapStatus.h"
#include "puzzle/level/ObstacleRules.h"

using Data::LevelGameData;

namespace {

const BlockInfo plainBlock(+BlockType::NORMAL, 0, 0, +BlockColor::RANDOM);

bool IsOnBoard(const LevelGameData& level, Point cell) {
  return HasCell(level, cell) && level.layerInfo[PlaceOf(level, cell)].layerType != LayerType::EMPTY;
}

std::array<Point, 4> PieceFrom(Point main) {
  return {main, {main.x, main.y + 1}, {main.x + 1, main.y}, {main.x + 1, main.y + 1}};
}

bool IsOfKind(const BlockInfo& one, const BlockInfo& other) {
  return one.blockType == other.blockType && one.detailType == other.detailType;
}

// The main cell of the 2 x 2 piece that covers this one, or nothing.
std::optional<Point> MainCell(const LevelGameData& level, Point cell) {
  for (const Point main : {cell, {cell.x - 1, cell.y}, {cell.x, cell.y - 1}, {cell.x - 1, cell.y - 1}}) {
    if (!HasCell(level, main)) continue;
    const auto neighbor = NeighborOf(level.blockInfo[PlaceOf(level, main)]);
    if (neighbor && (main == cell || IsOfKind(level.blockInfo[PlaceOf(level, cell)], *neighbor))) return main;
  }
  return {};
}

void RemovePiece(LevelGameData& level, Point main) {
  for (const Point part : PieceFrom(main))
    if (HasCell(level, part)) level.blockInfo[PlaceOf(level, part)] = {};
}

void PaintBlock(LevelGameData& level, const BlockInfo& block, Point cell) {
  const auto isFree = [&level](Point place) { return IsOnBoard(level, place) && !MainCell(level, place); };
  const auto neighbor = NeighborOf(block);
  if (!neighbor) {
    if (isFree(cell)) level.blockInfo[PlaceOf(level, cell)] = block;
    return;
  }
  if (!std::ranges::all_of(PieceFrom(cell), isFree)) return;
  for (const Point part : PieceFrom(cell)) level.blockInfo[PlaceOf(level, part)] = part == cell ? block : *neighbor;
}

// Blocks that fall or rise change it in their whole row, others in their column.
void SetWay(LevelGameData& level, const Brush& brush, Point cell, int way) {
  if (!HasCell(level, cell)) return;
  if (level.directionInfo.empty()) level.directionInfo = PlainFlow(level.width, level.height);
  const auto set = [&](Point place) {
    DirectionInfo& record = level.directionInfo[PlaceOf(level, place)];
    (brush.kind == Brush::Kind::Flow ? record.directionType : record.startDirectionType) = way;
  };
  const bool isRow = brush.way == DirectionType::DOWN || brush.way == DirectionType::UP;
  if (brush.takesLine && brush.way != DirectionType::NONE)
    for (int i = 0; i < (isRow ? level.width : level.height); ++i) set(isRow ? Point{i, cell.y} : Point{cell.x, i});
  else
    set(cell);
  if (level.directionInfo == PlainFlow(level.width, level.height)) level.directionInfo.clear();
}

}  // namespace

bool HasCell(const LevelGameData& level, Point cell) {
  return cell.x >= 0 && cell.y >= 0 && cell.x < level.width && cell.y < level.height;
}

std::size_t PlaceOf(const LevelGameData& level, Point cell) {
  return static_cast<std::size_t>(cell.x * level.height + cell.y);
}

bool Brush::Reaches(const LevelGameData& level, Point cell) const {
  return kind == Kind::Block || kind == Kind::Gate ? IsOnBoard(level, cell) : HasCell(level, cell);
}

void Brush::Paint(LevelGameData& level, Point cell) const {
  if (!Reaches(level, cell)) return;
  const std::size_t place = PlaceOf(level, cell);
  LayerInfo& record = level.layerInfo[place];
  switch (kind) {
    case Kind::Layer:
      record = {layer.layerType, layer.layerLife, record.layerType2};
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
      if (piece) RemovePiece(level, *piece);
      level.layerInfo[place] = {+LayerType::EMPTY, 0, 0};
      level.blockInfo[place] = {};
      return;
    case Kind::Gate: level.layerInfo[place].layerType2 = +LayerType2::NONE; return;
    case Kind::Block:
      if (piece == cell) return RemovePiece(level, cell);
      if (!piece) level.blockInfo[place] = {};
      return;
    case Kind::Flow:
    case Kind::Entry: return SetWay(level, *this, cell, +DirectionType::NONE);
  }
}

bool IsStump(const LevelGameData& level, Point cell) {
  const BlockInfo& block = level.blockInfo[PlaceOf(level, cell)];
  const auto main = MainCell(level, cell);
  if (!main) return IsWide(block) && !block.Is(BlockBlocker::MARVANE);
  return !std::ranges::all_of(PieceFrom(*main),
                              [&](Point part) { return HasCell(level, part) && MainCell(level, part) == main; });
}

void FillEmptyBoard(LevelGameData& level) {
  if (std::ranges::any_of(level.blockInfo, [](const BlockInfo& block) { return !block.Is(BlockType::NONE); })) return;
  for (std::size_t i = 0; i < level.layerInfo.size(); ++i) {
    if (level.layerInfo[i].layerType != LayerType::EMPTY) continue;
    level.layerInfo[i] = {};
    level.blockInfo[i] = plainBlock;
  }
}
