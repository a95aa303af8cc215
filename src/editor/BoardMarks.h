#pragma once

#include <optional>
#include <vector>

#include "engine/draw/Graphic.h"
#include "puzzle/level/LevelRecords.h"
#include "utilities/Point.h"

// How blocks flow through the open level: an arrow in each cell, and one at its edge where new blocks enter. Strong
// while the designer paints ways, faint otherwise; the plain flow shows only then.
class FlowMarks : public engine::Graphic {
 public:
  void Paint(engine::Painter& painter, const Color& tint) override;
};

// The lines between cells, what the brush would paint under the mouse, faint where it cannot, those with which
// something is wrong, and what carrots hide.
class CellMarks : public engine::Graphic {
 public:
  std::optional<Point> pointed;

  void Paint(engine::Painter& painter, const Color& tint) override;
};
