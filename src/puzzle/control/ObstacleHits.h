#pragma once

#include "puzzle/views/BlockHandler.h"

class PuzzleCtrl;

// A hit on a block that no cage protects.
struct Hit {
  PuzzleCtrl& ctrl;
  Ref<BlockHandler> block;
  BlockColor rootColor;  // of the group or the pinwheel that strikes; RANDOM for everything else
};

// How a kind of block takes a hit. Those without a row of their own wear down and go.
struct HitRule {
  BlockType type;
  int detail;
  // What it does. False: it ends here, and the layer of the cell feels nothing.
  bool (*hit)(const Hit& hit);
  // What is seen and heard of it.
  void (*show)(const Hit& hit);

  static const HitRule& Of(const BlockInfo& info);
};

// Obstacles that go together, when all is destroyed that a tap or a blast takes.
void DestroyFinishedObstacles(PuzzleCtrl& ctrl);
