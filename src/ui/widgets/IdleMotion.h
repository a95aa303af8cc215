#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// Keeps a decoration alive while it is shown: it swells and shrinks.
class AnimateBreathing : public Component {
 public:
  float dur = 1, scale = 1.1f;
  void Enabled() override;
  void Disabled() override { sequence_.Kill(); }

 private:
  Sequence sequence_;
  BOOST_DESCRIBE_CLASS(AnimateBreathing, (), (dur, scale), (), ())
};
