/*
 * Shows one entry of the event shop: pictures and amount by the type of goods, then either the
 * price or the mark that it is bought. The player's bears are read at that moment, so UpdateData
 * has to run again when they change.
 */
#include "events/shop/EventShopGoodsItem.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "wallet/AmountText.h"

using GoodsType = EventShopInfo::GoodsType;

namespace {

struct Look {
  const char *back = "", *front = "";
};

Look LookOf(const EventShopInfo::Goods& goods) {
  // 150 coins still get the smaller picture, 151 the larger one.
  constexpr int heap = 150;
  switch (goods.type) {
    case GoodsType::Coin: return {goods.count > heap ? "coin_6" : "coin_4"};
    case GoodsType::InfiniteHeart: return {"hottime_reward_life_infinite"};
    case GoodsType::InfiniteBomb: return {"bg_booster_off", "hottime_reward_bomb"};
    case GoodsType::InfinitePop: return {"bg_booster_off", "hottime_reward_windmill_rb"};
    case GoodsType::InfiniteColRow: return {"bg_booster_off", "hottime_reward_linebreaker"};
    default: return {};
  }
}

// An empty name hides the icon, so no picture of earlier goods stays behind.
void Show(engine::Image& icon, const std::string& sprite) {
  icon.Object().SetActive(!sprite.empty());
  if (!sprite.empty()) icon.SetSprite(sprite);
}

}  // namespace

void EventShopGoodsItem::UpdateData(const EventShopInfo::Goods& goods) {
  const Look look = LookOf(goods);
  Show(*itemIconBack, look.back);
  Show(*itemIconFront, look.front);
  // The front picture is preferred, since behind a booster the back one is only its background.
  sprite_ = *look.front != '\0' ? look.front : look.back;
  itemCount->SetText(goods.type == GoodsType::Coin ? CountText(goods.count) : DurationText(goods.count));

  const bool isPayable = EventShopManager::Instance().info.eventCoin >= goods.cost;
  boughtNode->SetActive(goods.isBought);
  buyNode->SetActive(!goods.isBought && goods.type != GoodsType::None);
  buyButtonBgOn->SetActive(isPayable);
  buyButtonBgOff->SetActive(!isPayable);
  itemCost->SetText(std::to_string(goods.cost));
}
