#include "outgame/RewardAnimationItemHandler.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "wallet/ItemSpriteName.h"

void RewardAnimationItemHandler::SetItemIcon(const std::string& itemName, int count) {
  const bool isHeart = itemName.ends_with("heart"), isPiece = itemName.find("collectionPiece") != std::string::npos;
  const bool isUnlimited = itemName.starts_with("infinity_");
  const bool showsCount = isPiece || (count > 1 && !(isHeart && isUnlimited));
  item->SetSprite(ItemSpriteName::GetItemName(itemName));
  itemBG->SetActive(!isHeart && !isPiece);
  itemCountBG->SetActive(showsCount && !isUnlimited && !isHeart && !isPiece);
  itemCountInfinityBG->SetActive(isUnlimited && !isHeart);
  itemCount->Object().SetActive(showsCount);
  itemCount->SetText(std::to_string(count));
}
