#include "store/StoreRewardIcon.h"

#include <map>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

static const std::map<std::string, const char*>& Sprites() {
  static const std::map<std::string, const char*> sprites{
      {"booster_colrow", "linebreaker"}, {"booster_bomb", "bomb"},
      {"booster_pop", "windmill_rb"},    {"item_drill", "ns_hammer"},
      {"item_col", "ns_arrow_col"},      {"item_row", "ns_arrow_row"},
      {"item_shuffle", "ns_cube"},       {"infinity_heart", "icon_Life_infinite"}};
  return sprites;
}

const char* StoreRewardIcon::SpriteOf(const std::string& itemId) { return Sprites().at(itemId); }
bool StoreRewardIcon::CanShow(const std::string& itemId) { return Sprites().contains(itemId); }

// Unlimited lives are sold by the hour.
void StoreRewardIcon::SetData(const std::string& itemId, int itemCount) {
  const bool isTime = itemId == "infinity_heart";
  rewardIcon->SetSprite(SpriteOf(itemId));
  count->SetText(isTime ? std::to_string(itemCount / 60) + "h" : std::to_string(itemCount));
  count->color = isTime ? Color::Hex(0xFFB400) : Color();
}

void StoreRewardIcon::ShowRow(const std::vector<Ref<StoreRewardIcon>>& row, const Goods& goods) {
  std::size_t shown = 0;
  for (const auto& [id, count] : goods)
    if (id != "lumicoin") row.at(shown++)->SetData(id, count);
  for (std::size_t i = 0; i < row.size(); ++i) row[i]->Object().SetActive(i < shown);
}
