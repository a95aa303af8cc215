#pragma once

#include "puzzle/level/LevelRecords.h"
#include "utilities/Point.h"

// What the designer paints with, and how it changes a level. A cell that cannot take it stays as it is. Cells are
// counted from the lower left.
struct Brush {
  enum class Kind { Layer, Gate, Block, Flow, Entry };

  Kind kind = Kind::Layer;
  LayerInfo layer;
  BlockInfo block;
  int way = 0;             // DirectionType, of the flow or of blocks that enter
  bool takesLine = false;  // flow and entries change a whole row or column: that across their way

  // The cells that it paints from there: one, the four of a 2 x 2 piece, or a whole line.
  struct Area {
    Point lowest, highest;
  };
  Area AreaFrom(const Data::LevelGameData& level, Point cell) const;
  // Blocks and gates need cells that are part of the board, blocks such without a 2 x 2 piece.
  bool CanPaint(const Data::LevelGameData& level, Point cell) const;
  void Paint(Data::LevelGameData& level, Point cell) const;
  void Erase(Data::LevelGameData& level, Point cell) const;

  friend bool operator==(const Brush&, const Brush&) = default;
};

bool HasCell(const Data::LevelGameData& level, Point cell);
// Where the cell's records stand.
std::size_t PlaceOf(const Data::LevelGameData& level, Point cell);

// Whether a part of a 2 x 2 piece lies there of which others are missing.
bool IsStump(const Data::LevelGameData& level, Point cell);

// A board on which nobody has painted shows up full of plain blocks.
void FillEmptyBoard(Data::LevelGameData& level);
