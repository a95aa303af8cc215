#pragma once

#include "puzzle/board/BlockGrid.h"
#include "puzzle/views/BlockHandler.h"

// Blocks that a routine is about to destroy: until then nobody takes them, and the board does not fall. Those that come
// through it are free again when this ends, also when the routine fails.
class DoomedBlocks {
 public:
  DoomedBlocks() = default;
  DoomedBlocks(const DoomedBlocks&) = delete;
  ~DoomedBlocks() {
    for (const Ref<BlockHandler>& block : blocks_)
      if (block) block->status = BlockStatus::NONE;
  }

  void Add(const Ref<BlockHandler>& block) {
    block->status = BlockStatus::DESTROY;
    blocks_.push_back(block);
  }

 private:
  BlockList blocks_;
};
