#include "store/BundleView.h"

#include "engine/data/Text.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "store/StoreRewardIcon.h"
#include "wallet/MercanScriptable.h"

void BundleView::Show(const std::string& shopItemId, const char* pictureName) {
  const ShopItem* product = MercanScriptable::Instance().GetShopItemByID(shopItemId);
  if (!product) throw std::invalid_argument("the catalogue has no '" + shopItemId + "'");
  picture->SetSprite(pictureName);
  price->SetText(product->GetPriceString());
  std::size_t shown = 0;
  for (const auto& [id, count] : product->rewards)
    if (id == "lumicoin")
      coins->SetText(engine::NumberText(std::int64_t{count}, "#,##0"));
    else
      rewards.at(shown++)->SetData(id, count);
  for (std::size_t i = 0; i < rewards.size(); ++i) rewards[i]->Object().SetActive(i < shown);
}
