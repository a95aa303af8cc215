#pragma once

#include <array>
#include <vector>

#include "foundation/Host.h"
#include "utilities/Point.h"

// The board under its blocks: the ground of its cells, and the frame round them and round each hole.
class GridBound : public Component {
 public:
  Vec2 blockScale{1, 1};  // the size of a cell, set before each build

  void SetBlockPositions(const std::vector<Point>& cells);
  // Clears what the last build left, before the next one.
  void RemoveMeshMasks();

 private:
  // How far the ground reaches beyond its cells, in cells: left, right, top, bottom.
  std::array<float, 4> offset{};
  // Parts of the template.
  Ref<SceneObject> boundParent, boardParent, blockMaskParent;
};
