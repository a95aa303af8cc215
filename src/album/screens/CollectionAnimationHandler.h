#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "foundation/Host.h"

namespace engine {
class Animator;
}

// Shows one of the friends, who does its act when asked and when touched.
class CollectionAnimationHandler : public Component {
 public:
  void Created() override { Show(0); }
  void Show(int collectionKey);
  void OnClickCollection();

 private:
  Routine CoAct();

  std::vector<Ref<engine::Animator>> friends;  // by key
  Ref<engine::Animator> shown_;
  Routine acting_;
  BOOST_DESCRIBE_CLASS(CollectionAnimationHandler, (), (OnClickCollection), (), (friends))
};
