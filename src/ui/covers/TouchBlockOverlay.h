#pragma once

#include "ui/screens/UIBase.h"

// While it lies on top, the back key does nothing.
class TouchBlockOverlay : public UIBase {
 public:
  void OnBackButton(bool&) override {}

 private:
  BOOST_DESCRIBE_CLASS(TouchBlockOverlay, (UIBase), (), (), ())
};
