#include "store/AutoPriceText.h"

#include "engine/draw/Text.h"
#include "wallet/MercanScriptable.h"

void AutoPriceText::Show(const std::string& shopItemId) {
  productId = shopItemId;
  Enabled();
}

// Each time that it is seen: the store may have told its prices meanwhile.
void AutoPriceText::Enabled() {
  if (const ShopItem* product = MercanScriptable::Instance().GetShopItemByID(productId))
    Get<engine::Text>()->SetText(product->GetPriceString());
}
