#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// A banner that drops in when five moves are left, stays for a moment and goes.
class AnimationFiveMove : public Component {
 public:
  void Play();

 private:
  // Part of the template.
  Ref<SceneObject> fivemoves;

  BOOST_DESCRIBE_CLASS(AnimationFiveMove, (), (), (), (fivemoves))
};
