/*
 * Looks the price up by productId; an unknown id leaves the text as it was.
 */
#include "store/AutoPriceText.h"

#include "engine/draw/Text.h"
#include "wallet/MercanScriptable.h"

void AutoPriceText::Enabled() {
  if (const ShopItem* product = MercanScriptable::Instance().GetShopItemByID(productId))
    Get<engine::Text>()->SetText(product->GetPriceString());
}
