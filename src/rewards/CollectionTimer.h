/*
 * Declares a label whose countdown runs only while the component is enabled.
 */
#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

namespace engine {
class Text;
}

// Counts down to the next day: "05:04:03".
class CollectionTimer : public Component {
 public:
  // Each enabling starts a new routine, which finds its midnight anew.
  void Enabled() override { CoCountDown(); }
  void Disabled() override { StopRoutines(); }

 private:
  Routine CoCountDown();

  Ref<engine::Text> collectionTimer;
  BOOST_DESCRIBE_CLASS(CollectionTimer, (), (), (), (collectionTimer))
};
