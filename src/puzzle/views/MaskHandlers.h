#pragma once

#include "puzzle/views/BoardView.h"

// The edge of a board that goes on beyond the window: the next cell fades, those behind it lie in the dark. One
// template serves two opposite edges.
class EdgeMask : public BoardView {
 public:
  void SetData(bool isFirst) { mask->SetAngle(isFirst ? 0 : 180); }
  // How many cells lie in the dark.
  void SetReach(int cells) { dark->SetScale({1, static_cast<float>(cells), 1}); }

 private:
  // Parts of the template.
  Ref<SceneObject> mask, dark;
  BOOST_DESCRIBE_CLASS(EdgeMask, (), (), (), (mask, dark))
};

class MaskUpDownHandler : public EdgeMask {
  BOOST_DESCRIBE_CLASS(MaskUpDownHandler, (EdgeMask), (), (), ())
};
class MaskLeftRightHandler : public EdgeMask {
  BOOST_DESCRIBE_CLASS(MaskLeftRightHandler, (EdgeMask), (), (), ())
};
