#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"
#include "puzzle/level/BoardEnums.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// A place for a booster that the player may take into a level: chosen or not, and how many there are.
class BoosterIcon : public Component {
 public:
  std::string boosterName;  // in the wallet

  void Refresh(BoosterType boosterType);

 private:
  Ref<engine::Text> itemCount;
  Ref<SceneObject> itemPlus, itemCheck, itemLock;
  Ref<engine::Image> itemIcon, itemBG;

  BOOST_DESCRIBE_CLASS(BoosterIcon, (), (boosterName), (), (itemCount, itemPlus, itemCheck, itemLock, itemIcon, itemBG))
};
