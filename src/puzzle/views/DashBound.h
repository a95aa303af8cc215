#pragma once

#include <vector>

#include "foundation/Host.h"
#include "utilities/Point.h"

namespace engine {
class MeshView;
}

// A dashed line that runs round some cells or a rectangle, to point them out.
class DashBound : public Component {
 public:
  // `isTutorial` draws the line closer to the cells, and fills nothing.
  void SetBlockPositions(const std::vector<Point>& cells, bool isBoardBound, bool isTutorial);
  void SetRect(engine::Box rectangle);
  // Lets the dashes run until the component is switched off.
  Routine AnimateTex();
  void RemoveMeshMasks();

  void Enabled() override { isRunning_ = true; }
  void Disabled() override { isRunning_ = false; }

 private:
  bool isRunning_ = true;
  // In hundredths of a cell.
  float round = 7, lineWidth = 15;
  // Part of the template.
  Ref<engine::MeshView> line;
};
