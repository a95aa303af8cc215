#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

struct PlayBooster;
namespace engine {
class Image;
class Text;
}  // namespace engine

// One booster of the play screen's bar.
class BoosterButton : public Component {
 public:
  // Whether it is locked or free in this level, or how many the player has.
  void Refresh(const PlayBooster& booster);

  Ref<SceneObject> check;  // it waits for its tap

 private:
  Ref<engine::Text> count;
  Ref<SceneObject> plus;      // none left
  Ref<SceneObject> lock;      // comes with a later level
  Ref<SceneObject> infinite;  // free in this level
  Ref<engine::Image> picture;

  BOOST_DESCRIBE_CLASS(BoosterButton, (), (check), (), (count, plus, lock, infinite, picture))
};
