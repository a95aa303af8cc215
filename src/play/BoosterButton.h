#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// One booster of the play screen's bar. The screen says what it shows.
class BoosterButton : public Component {
 public:
  Ref<engine::Text> count;
  Ref<SceneObject> plus;      // none left: a tap offers more
  Ref<SceneObject> check;     // waits for its tap
  Ref<SceneObject> lock;      // comes with a later level
  Ref<SceneObject> infinite;  // free in this level
  Ref<engine::Image> picture;

 private:
  BOOST_DESCRIBE_CLASS(BoosterButton, (), (count, plus, check, lock, infinite, picture), (), ())
};
