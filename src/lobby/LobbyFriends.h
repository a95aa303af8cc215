#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "foundation/Host.h"

class CollectionAnimationHandler;
namespace engine {
class Animator;
class Image;
}  // namespace engine

// The friends on the lobby's path. Lumi is always there. Each of the others looks out behind a bush until the album has
// all pieces of it, and then comes for good. Whoever is there does its act when touched, now and then one of them
// unasked, and all of them when there is something to cheer at.
class LobbyFriends : public Component {
 public:
  void Started() override;
  // The bushes are those of the garden.
  void Dress(const std::string& bush);
  // Whoever has been completed meanwhile comes out.
  void LetIn();
  Routine Cheer();

  void OnTouch(int key);

 private:
  Routine CoActNowAndThen();
  Routine CoCome(int key);
  Routine CoDuck(int key);

  std::vector<bool> isHere_;                  // by key, as all below
  std::vector<Ref<engine::Animator>> places;  // with the bush
  std::vector<Ref<CollectionAnimationHandler>> friends;
  std::vector<Ref<engine::Image>> bushes;
  BOOST_DESCRIBE_CLASS(LobbyFriends, (), (OnTouch), (), (places, friends, bushes))
};
