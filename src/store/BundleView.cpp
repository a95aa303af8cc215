/*
 * Fills the picture, price, coins and reward icons from the product's catalogue entry, and holds
 * the buy button back for one second whenever the view is enabled.
 */
#include "store/BundleView.h"

#include "engine/controls/Button.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "store/StoreRewardIcon.h"
#include "wallet/AmountText.h"
#include "wallet/Items.h"
#include "wallet/MercanScriptable.h"

void BundleView::Show(const std::string& shopItemId, const char* pictureName) {
  const ShopItem& product = MercanScriptable::Instance().ShopItemOf(shopItemId);
  picture->SetSprite(pictureName);
  price->SetText(product.GetPriceString());
  coins->SetText(CountText(CountIn(product.rewards, Item::Coins)));
  StoreRewardIcon::ShowRow(rewards, product.rewards);
}

// A bundle may open by itself, just when the player presses something else there.
Routine BundleView::CoWaitForEyes() {
  // The button is reached from the price text that lies on it, so it needs no field of its own.
  const Ref<engine::Button> buy = price->Object().GetAround<engine::Button>();
  buy->SetInteractable(false);
  co_await Seconds(1);
  buy->SetInteractable(true);
}
