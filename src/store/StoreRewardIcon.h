#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "foundation/Host.h"
#include "wallet/Goods.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// One of the things that a bundle holds: its picture, and how many or for how long.
class StoreRewardIcon : public Component {
 public:
  void SetData(const std::string& itemId, int count);
  // All that a bundle holds besides coins, which have a place of their own. What is left of the row disappears.
  static void ShowRow(const std::vector<Ref<StoreRewardIcon>>& row, const Goods& goods);

  // The picture under which the store sells it. Throws for what it does not sell.
  static const char* SpriteOf(const std::string& itemId);
  static bool CanShow(const std::string& itemId);

 private:
  Ref<engine::Image> rewardIcon;
  Ref<SceneObject> clock;
  Ref<engine::Text> count;
  BOOST_DESCRIBE_CLASS(StoreRewardIcon, (), (), (), (rewardIcon, clock, count))
};
