#include "rewards/RewardItemHandler.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "rewards/RewardRestorePopup.h"
#include "rewards/TimerTextUpdater.h"
#include "wallet/ItemSpriteName.h"

static constexpr float iconSize = 104;

static std::string SpriteOf(const std::string& itemName) {
  if (itemName == "lumicoin") return "img_coin400";
  if (itemName == "infinity_heart") return "icon_Life_infinite";
  if (itemName == "heart") return "icon_life_status";
  return ItemSpriteName::GetItemName(itemName);
}

void RewardItemHandler::SetItemIcon(const std::string& itemName, int itemCount) {
  const bool isUnlimited = itemName.starts_with("infinity_");
  const bool isHeart = itemName.ends_with("heart");
  item->SetSprite(SpriteOf(itemName));
  if (const engine::Sprite* sprite = item->GetSprite())
    item->Object().GetRect().SetSize(sprite->size * (iconSize / std::max(sprite->size.x, sprite->size.y)));
  itemBG->SetActive(!isHeart && itemName != "lumicoin" && itemName.find("collectionPiece") == std::string::npos);
  infinityIcon->SetActive(isUnlimited && !isHeart);  // the heart has its own
  count->SetText(std::to_string(itemCount) + (isUnlimited ? "m" : ""));
}

void RegisterRewards() {
  engine::Register<RewardItemHandler>("RewardItemHandler");
  engine::Register<RewardRestorePopup>("RewardRestorePopup");
  engine::Register<TimerTextUpdater>("TimerTextUpdater");
}
