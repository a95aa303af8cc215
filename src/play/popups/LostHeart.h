#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

namespace engine {
class Text;
}

// How many lives a lost level has left: the heart cracks, and the number falls by one, if it has cost any.
class LostHeart : public Component {
 public:
  void Show(bool isOneLost);  // as they were before
  void Crack();               // once the player sees it

 private:
  void ShowLeft();
  void ShowWhole();

  Ref<engine::Text> count;
  BOOST_DESCRIBE_CLASS(LostHeart, (), (), (), (count, ShowLeft, ShowWhole))
};
