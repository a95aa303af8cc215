#pragma once

#include "puzzle/level/LevelRecords.h"

// What stands on a cell as one number, for players that learn from numbers. The parts are added, so that some cells
// share theirs.
class SameByte {
 public:
  static int GetByte(const BlockInfo& info, const LayerInfo& layer);
  static int GetByteBlock(const BlockInfo& info);
  static int GetByteLayer(const LayerInfo& layer);
};
