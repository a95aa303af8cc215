#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// What the ribbon tells about a won level: whether the rest of the show may be skipped.
class SkipListener {
 public:
  virtual void SetSkippable(bool isSkippable) = 0;

 protected:
  ~SkipListener() = default;
};

// The ribbon across the board when the last goal is met.
class ClearRibbon : public Component {
 public:
  // Hides it until the level is won.
  void Init(Ref<SkipListener> listener, bool isForBeginners);
  // Shows it; ends when the player has had time to enjoy it.
  Routine CoStartAnimation();

 private:
  Ref<SkipListener> listener_;
  bool isForBeginners_ = false;  // who see the whole show

  // Part of the template.
  Ref<SceneObject> ribbon;

  BOOST_DESCRIBE_CLASS(ClearRibbon, (), (), (), (ribbon))
};
