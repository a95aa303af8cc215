#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// One reward in flight: its picture, and how much of it where that says something.
class RewardAnimationItemHandler : public Component {
 public:
  void SetItemIcon(const std::string& itemName, int count);

 private:
  Ref<engine::Image> item;
  Ref<SceneObject> itemBG, itemCountBG, itemCountInfinityBG;
  Ref<engine::Text> itemCount;
  BOOST_DESCRIBE_CLASS(RewardAnimationItemHandler, (), (), (),
                       (item, itemBG, itemCountBG, itemCountInfinityBG, itemCount))
};
