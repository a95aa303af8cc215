#pragma once

#include <vector>

#include "puzzle/views/BoardView.h"
#include "utilities/Point.h"

namespace engine {
class MeshView;
}  // namespace engine

// The board under its blocks: the ground of its cells, and a rail round them and round each gap.
class GridBound : public BoardView {
 public:
  Vec2 blockScale{1, 1};  // the size of a cell, set before each build

  // Cell (0, 0) has its middle at this object's place.
  void SetBlockPositions(const std::vector<Point>& cells);

  // How much of a cell-sized thing at that place of the present board lies over its cells: 1 inside, 0 a cell away.
  static float CoveredShare(Vec3 place);

  void Created() override;
  void Started() override { CoPrepareTemplates(); }

 private:
  Routine CoPrepareTemplates();
  void FitWindow(const std::vector<Point>& cells);

  Ref<engine::MeshView> ground_, rail_;
  // In cells: from the cells to the middle of the rail, its width, and the radius of its bends.
  float distance = 0.24f, width = 0.3f, radius = 0.36f;

  BOOST_DESCRIBE_CLASS(GridBound, (), (), (), (distance, width, radius))
};
