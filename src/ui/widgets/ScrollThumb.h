#pragma once

#include <boost/describe.hpp>

#include "engine/controls/ScrollView.h"
#include "foundation/Host.h"

// The thin thumb at the side of a list. It tells how long the list is and where in it one looks, is there only while
// the list moves, and gives way when that is pulled past its end.
class ScrollThumb : public Component {
 public:
  void Started() override;
  void LateTick() override;

 private:
  void Follow();

  Ref<engine::ScrollView> view_;
  Vec2 shown_;           // the list's place
  float sinceMove_ = 1;  // seconds
  BOOST_DESCRIBE_CLASS(ScrollThumb, (), (), (), ())
};
