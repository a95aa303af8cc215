#pragma once

#include <boost/describe.hpp>
#include <string>

#include "events/shop/service/EventShopManager.h"
#include "foundation/Host.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// Something that the event shop changes for bears: what it is, how much of it, and its price until it is bought.
class EventShopGoodsItem : public Component {
 public:
  void UpdateData(const EventShopInfo::Goods& goods);

  // The picture under which it is sold.
  const std::string& Sprite() const { return sprite_; }

 private:
  std::string sprite_;

  Ref<engine::Image> itemIconBack, itemIconFront;
  Ref<engine::Text> itemCount, itemCost;
  Ref<SceneObject> buyNode, buyButtonBgOn, buyButtonBgOff, boughtNode;
  BOOST_DESCRIBE_CLASS(EventShopGoodsItem, (), (), (),
                       (itemIconBack, itemIconFront, itemCount, itemCost, buyNode, buyButtonBgOn, buyButtonBgOff,
                        boughtNode))
};
