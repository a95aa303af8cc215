#pragma once

#include "puzzle/views/BoardView.h"

// The edge of a board that goes on beyond the window. One template serves two opposite edges.
class MaskUpDownHandler : public BoardView {
 public:
  void SetData(bool isUp) { mask->SetAngle(isUp ? 0 : 180); }

 private:
  // Part of the template.
  Ref<SceneObject> mask;

  BOOST_DESCRIBE_CLASS(MaskUpDownHandler, (), (), (), (mask))
};

class MaskLeftRightHandler : public BoardView {
 public:
  void SetData(bool isLeft) { mask->SetAngle(isLeft ? 0 : 180); }

 private:
  // Part of the template.
  Ref<SceneObject> mask;

  BOOST_DESCRIBE_CLASS(MaskLeftRightHandler, (), (), (), (mask))
};
