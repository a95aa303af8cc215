#pragma once

#include <boost/describe.hpp>

#include "engine/draw/Sprite.h"
#include "engine/ui/LayoutBox.h"
#include "foundation/Host.h"

namespace engine {
BOOST_DESCRIBE_ENUM(Side, Low, Middle, High)
BOOST_DESCRIBE_STRUCT(Edges, (), (left, top, right, bottom))
}  // namespace engine

enum class GridConstraint : int { Flexible, FixedColumnCount, FixedRowCount };
BOOST_DESCRIBE_ENUM(GridConstraint, Flexible, FixedColumnCount, FixedRowCount)

// Lines its active children up in cells of one size. Each line is aligned by itself, so that a short last one stands in
// the middle when the others do.
class CenterGridLayoutGroup : public Component {
 public:
  Vec2 cellSize{100, 100}, spacing;
  engine::Edges padding;
  engine::Side alignX = engine::Side::Middle, alignY = engine::Side::Middle;
  GridConstraint constraint = GridConstraint::Flexible;  // as many as there is room for
  int constraintCount = 2;
  // Where the first one stands, and whether the next one follows below it.
  bool beginsAtRight = false, beginsBelow = false, goesDown = false;

  // Comes by itself with each frame in which a rectangle changed.
  void LayOut();
  void LateTick() override;

 private:
  std::uint32_t changes_ = 0;
  BOOST_DESCRIBE_CLASS(CenterGridLayoutGroup, (),
                       (cellSize, spacing, padding, alignX, alignY, constraint, constraintCount, beginsAtRight,
                        beginsBelow, goesDown),
                       (), ())
};
