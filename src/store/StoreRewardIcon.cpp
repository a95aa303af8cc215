/*
 * Shows one kind of goods as a sprite with an amount or a time, and fills whole rows of such
 * icons. One table of sprites decides both what can be shown and how it looks, so a new item needs
 * only an entry there to pass CanShow.
 */
#include "store/StoreRewardIcon.h"

#include <map>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "wallet/AmountText.h"
#include "wallet/Items.h"

// Built on the first call, so it does not depend on the order in which globals of other files are
// set up.
static const std::map<std::string, const char*>& Sprites() {
  static const std::map<std::string, const char*> sprites{{Item::Rocket, "linebreaker"},
                                                          {Item::Bomb, "bomb"},
                                                          {Item::Windmill, "windmill_rb"},
                                                          {Item::Hammer, "ns_hammer"},
                                                          {Item::Barrel, "ns_arrow_col"},
                                                          {Item::CarrotCar, "ns_arrow_row"},
                                                          {Item::Cube, "ns_cube"},
                                                          {Item::UnlimitedLives, "icon_Life_infinite"},
                                                          {Item::UnlimitedRockets, "linebreaker"},
                                                          {Item::UnlimitedBombs, "bomb"},
                                                          {Item::UnlimitedWindmills, "windmill_rb"}};
  return sprites;
}

const char* StoreRewardIcon::SpriteOf(const std::string& itemId) { return Sprites().at(itemId); }
bool StoreRewardIcon::CanShow(const std::string& itemId) { return Sprites().contains(itemId); }

void StoreRewardIcon::SetData(const std::string& itemId, int itemCount) {
  const bool isTime = Item::IsUnlimited(itemId), isLives = itemId == Item::UnlimitedLives;
  rewardIcon->SetSprite(SpriteOf(itemId));
  // Endless boosters share their sprite with the counted ones, and the clock tells them apart.
  clock->SetActive(isTime && !isLives);  // these have a sign of their own, and are sold by the hour
  // Lives are divided by 60 in whole numbers: 120 becomes "2h", and 90 becomes "1h".
  count->SetText(isLives ? std::to_string(itemCount / 60) + "h" : AmountText(itemId, itemCount));
  count->color = isTime ? Color::Hex(0xFFB400) : Color();
}

void StoreRewardIcon::ShowRow(const std::vector<Ref<StoreRewardIcon>>& row, const Goods& goods) {
  std::size_t shown = 0;
  // Coins take no place. Coins, bombs and hammers in a row of four fill icons 0 and 1 and hide 2
  // and 3; with more kinds than icons `at` throws.
  for (const auto& [id, count] : goods)
    if (id != Item::Coins) row.at(shown++)->SetData(id, count);
  for (std::size_t i = 0; i < row.size(); ++i) row[i]->Object().SetActive(i < shown);
}
