#pragma once

#include "puzzle/level/LevelRecords.h"
#include "puzzle/views/BoardView.h"

namespace engine {
class Image;
}  // namespace engine

// What lies over the block of a cell: a bubble, a cage, a trap.
class LayerUpperHandler : public BoardView {
 public:
  void SetData(const LayerInfo& info);

 private:
  // Parts of the template. It has a clip for each kind of layer.
  Ref<engine::Image> sprite;

  BOOST_DESCRIBE_CLASS(LayerUpperHandler, (), (), (), (sprite))
};
