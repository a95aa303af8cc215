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

// One reward in a row of them: its picture and how much of it. Unlimited things are counted in minutes.
class RewardItemHandler : public Component {
 public:
  void SetItemIcon(const std::string& itemName, int itemCount);
  // What is left of the row disappears.
  static void ShowRow(const std::vector<Ref<RewardItemHandler>>& row, const Goods& goods);

 private:
  Ref<engine::Image> item;
  Ref<SceneObject> itemBG, infinityIcon;
  Ref<engine::Text> count;
  BOOST_DESCRIBE_CLASS(RewardItemHandler, (), (), (), (item, itemBG, infinityIcon, count))
};
