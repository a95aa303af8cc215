#pragma once

#include "puzzle/level/LevelRecords.h"
#include "puzzle/views/BoardView.h"

// The view that a special kind of block adds to its own sprite, or shows in its place. The block makes it when it
// becomes such a kind, feeds it at every refresh and removes it when the kind changes.
class BlockChild : public BoardView {
 public:
  // `isFirst`: it was made for this very refresh, so it shows its state without the way there.
  virtual void SetData(const BlockInfo& info, bool isFirst) = 0;

  // Only the heroines care about these.
  virtual void SetWater(bool) {}
  virtual void ShowWay(MoveDirectionType) {}
};
