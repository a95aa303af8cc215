#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// A page at a side of the designer's table. The board moves over for it. In a narrow window it slides over the board.
// At first it is open at the right, where there is room, and closed at the left. It opens from its button at the
// window's edge, and when the Alt key at its side is held for some frames; the one at the right also at three fingers.
class EditPage : public Component {
 public:
  void Open();
  void Close();

  void Started() override;
  void Tick() override;

 private:
  bool IsCalled();
  void FitWindow();
  void TakeRoom();

  bool isOpen_ = true, isNarrow_ = false;
  int heldFrames_ = 0;
  float width_ = 0;  // the template's
  Vec2 window_;

  bool atLeft = false;
  Ref<SceneObject> panel, opener;
  BOOST_DESCRIBE_CLASS(EditPage, (), (Open, Close), (), (atLeft, panel, opener))
};
