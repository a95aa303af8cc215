/*
 * Turns an item id and an amount into a picture with its size, glow and words. LookOf chooses by
 * id, SetItemIcon applies that choice to one view, and ShowRow deals goods out to a row of views
 * in order.
 */
#include "rewards/RewardItemHandler.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "wallet/AmountText.h"
#include "wallet/ItemSpriteName.h"
#include "wallet/Items.h"

namespace {

// How a kind of reward is shown.
struct Look {
  std::string sprite;
  float scale = 1;  // of the drawing
  bool isOnGlow = false;
};

// The order of the tests counts: unlimited lives must leave before the general test for unlimited
// things, which would give them a glow and with it the infinity sign.
Look LookOf(const std::string& item) {
  if (item == Item::Coins) return {"img_coin400"};
  if (item == Item::UnlimitedLives) return {"icon_Life_infinite", 1.1f};
  if (item == Item::Lives) return {"icon_life_status", 1.1f};
  const std::string sprite = ItemSpriteName::GetItemName(item);
  if (Item::IsUnlimited(item)) return {sprite, 1.1f, true};
  if (Item::IsPiece(item)) return {sprite, 1.1f};
  const bool isTool = item == Item::Barrel || item == Item::CarrotCar || item == Item::Cube;
  // The three tools are drawn at 0.9, whatever is left at 1.1; both glow.
  return {sprite, isTool ? 0.9f : 1.1f, true};
}

}  // namespace

void RewardItemHandler::SetItemIcon(const std::string& itemName, int itemCount) {
  const Look look = LookOf(itemName);
  const bool isUnlimited = Item::IsUnlimited(itemName);
  item->SetSprite(look.sprite);
  // Comes after the new sprite, whose own size it takes; the scale then works on top of that.
  item->SetNativeSize();
  item->Object().SetScale(look.scale);
  itemBG->SetActive(look.isOnGlow);
  infinityIcon->SetActive(isUnlimited && look.isOnGlow);  // the heart has its own
  count->SetText(AmountText(itemName, itemCount));
}

void RewardItemHandler::ShowRow(const std::vector<Ref<RewardItemHandler>>& row, const Goods& goods) {
  // Four views and two goods show two and hide two; with six goods the last two are not shown.
  for (std::size_t i = 0; i < row.size(); ++i) {
    row[i]->Object().SetActive(i < goods.size());
    if (i < goods.size()) row[i]->SetItemIcon(goods[i].first, goods[i].second);
  }
}
