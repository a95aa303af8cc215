/*
 * Chooses the picture, the backings and the count label of one reward by its kind and amount.
 */
#include "outgame/RewardAnimationItemHandler.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "wallet/AmountText.h"
#include "wallet/ItemSpriteName.h"
#include "wallet/Items.h"

void RewardAnimationItemHandler::SetItemIcon(const std::string& itemName, int count) {
  const bool isHeart = itemName == Item::Lives || itemName == Item::UnlimitedLives;
  const bool isPiece = Item::IsPiece(itemName), isUnlimited = Item::IsUnlimited(itemName);
  // A piece shows its count even at 1, other things from 2 on, and a heart that is unlimited shows
  // none.
  const bool showsCount = isPiece || (count > 1 && !(isHeart && isUnlimited));
  item->SetSprite(ItemSpriteName::GetItemName(itemName));
  itemBG->SetActive(!isHeart && !isPiece);
  // Three lives show their number, but without this backing.
  itemCountBG->SetActive(showsCount && !isUnlimited && !isHeart && !isPiece);
  itemCountInfinityBG->SetActive(isUnlimited && !isHeart);
  itemCount->Object().SetActive(showsCount);
  itemCount->SetText(AmountText(itemName, count));
}
