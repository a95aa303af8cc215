#include "store/BundleView.h"

#include "engine/controls/Button.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "store/StoreRewardIcon.h"
#include "wallet/AmountText.h"
#include "wallet/Items.h"
#include "wallet/MercanScriptable.h"

void BundleView::Show(const std::string& shopItemId, const char* pictureName) {
  const ShopItem* product = MercanScriptable::Instance().GetShopItemByID(shopItemId);
  if (!product) throw std::invalid_argument("the catalogue has no '" + shopItemId + "'");
  picture->SetSprite(pictureName);
  price->SetText(product->GetPriceString());
  for (const auto& [id, count] : product->rewards)
    if (id == Item::Coins) coins->SetText(CountText(count));
  StoreRewardIcon::ShowRow(rewards, product->rewards);
}

// A bundle may open by itself, just when the player presses something else there.
Routine BundleView::CoWaitForEyes() {
  const Ref<engine::Button> buy = price->Object().GetAround<engine::Button>();
  buy->SetInteractable(false);
  co_await Seconds(1);
  buy->SetInteractable(true);
}
