#pragma once

#include <optional>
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

  // What the rail of the present board leaves to see of a cell-sized thing at that place on its way along a line, in
  // cells round the thing's middle. Nothing: all of it, or none (an empty box).
  static std::optional<engine::Box> OpenPart(Vec3 place);

  void Created() override;
  void Started() override { CoPrepareTemplates(); }
  void LateTick() override;

 private:
  Routine CoPrepareTemplates();
  void FitWindow(const std::vector<Point>& cells);

  Ref<engine::MeshView> ground_, rail_;
  // In cells: from the cells to the middle of the rail, its width, and the radius of its bends.
  float distance = 0.24f, width = 0.3f, radius = 0.36f;

  BOOST_DESCRIBE_CLASS(GridBound, (), (), (), (distance, width, radius))
};
