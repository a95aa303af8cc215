#pragma once

#include <map>

#include "puzzle/level/LevelRecords.h"
#include "utilities/Point.h"

// Rows and columns that come and go at the edges of a level's board. What is cut off comes back when the board grows
// there again.
class BoardEdges {
 public:
  void Grow(Data::LevelGameData& level, Direction edge) { Move(level, edge, 1); }
  // The last one stays.
  void Cut(Data::LevelGameData& level, Direction edge) { Move(level, edge, -1); }

 private:
  struct Cell {
    LayerInfo layer{+LayerType::EMPTY, 0, 0};
    BlockInfo block;
    DirectionInfo way;
  };
  void Move(Data::LevelGameData& level, Direction edge, int outwards);
  void JoinPieces(Data::LevelGameData& level);

  // By the places that cells had on the board as it was first; its lower left corner has moved on since.
  using Place = std::pair<int, int>;
  Place PlaceAt(Point cell) const { return {cell.x + corner_.x, cell.y + corner_.y}; }
  Point corner_;
  std::map<Place, Cell> cut_;
  std::map<Place, BlockInfo> halves_;  // of 2 x 2 pieces, on cells that stayed
};
