#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <string>

#include "foundation/Host.h"

class StoreRewardIcon;
namespace engine {
class Image;
class Text;
}  // namespace engine

// A product in the store's list: what it brings and what it costs.
class StoreItem : public Component {
 public:
  std::function<void(const std::string& shopItemId)> buyBtnCallback;

  virtual void SetData(const std::string& shopItemId);
  void OnClickBuy() { buyBtnCallback(shopItemId_); }

 private:
  std::string shopItemId_;

  Ref<engine::Text> cost, coin;
  BOOST_DESCRIBE_CLASS(StoreItem, (), (OnClickBuy), (), (cost, coin))
};

// A bundle, in the whole width of the list.
class StoreItem_Big : public StoreItem {
 public:
  void SetData(const std::string& shopItemId) override;

 private:
  std::vector<Ref<engine::Image>> backgrounds;  // in the order of a theme's pictures
  Ref<engine::Image> goodsImg, saleBadge;
  Ref<engine::Text> badgeText, title;
  std::vector<Ref<StoreRewardIcon>> rewards;  // as many as the fullest bundle needs
  Ref<SceneObject> remark, lastChance, weekendTime, lightDust;
  BOOST_DESCRIBE_CLASS(StoreItem_Big, (StoreItem), (), (),
                       (backgrounds, goodsImg, saleBadge, badgeText, title, rewards, remark, lastChance, weekendTime,
                        lightDust))
};

// Coins: for money, or for videos.
class StoreItem_Small : public StoreItem {
 public:
  void SetData(const std::string& shopItemId) override;

 private:
  Ref<engine::Image> background, picture;
  Ref<SceneObject> adsIcon;
  BOOST_DESCRIBE_CLASS(StoreItem_Small, (StoreItem), (), (), (background, picture, adsIcon))
};
