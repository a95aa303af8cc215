#pragma once

#include <vector>

#include "puzzle/views/BoardView.h"
#include "utilities/Point.h"

namespace engine {
class MeshView;
}  // namespace engine

// A dashed line that runs round some cells or a rectangle, to point them out.
class DashBound : public BoardView {
 public:
  // Cell (0, 0) has its middle at this object's place.
  void SetBlockPositions(const std::vector<Point>& cells);
  void SetRect(engine::Box rectangle);
  // Lets the dashes run, until the component is switched off.
  Routine AnimateTex();

  void Created() override;

 private:
  Ref<engine::MeshView> line_;
  // In hundredths of a cell, or of the rectangle's width and a unit.
  float round = 7, lineWidth = 15;

  BOOST_DESCRIBE_CLASS(DashBound, (), (), (), (round, lineWidth))
};
