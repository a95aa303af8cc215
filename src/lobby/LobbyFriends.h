#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "foundation/Host.h"

class CollectionAnimationHandler;

// The friends on the lobby's path. Each does its act when touched, now and then one of them unasked, and all of them
// when there is something to cheer at.
class LobbyFriends : public Component {
 public:
  void Started() override;
  Routine Cheer();

 private:
  Routine CoActNowAndThen();

  std::vector<Ref<CollectionAnimationHandler>> friends;  // by key
  BOOST_DESCRIBE_CLASS(LobbyFriends, (), (), (), (friends))
};
