#pragma once

#include "foundation/Host.h"
#include "puzzle/level/LevelRecords.h"

// The view that a special kind of block adds to its own sprite, or shows in its place. The block view makes it when its
// block becomes such a kind, feeds it at every refresh and removes it when the kind changes.
class BlockChild : public Component {
 public:
  // `isFirst`: the view was made for this very refresh, so it shows its state without the way there.
  virtual void SetData(const BlockInfo& info, bool isFirst) = 0;
  // Kinds with a hint of their own answer true; for the others the block pulses itself.
  virtual bool HasOwnHint() const { return false; }
};
