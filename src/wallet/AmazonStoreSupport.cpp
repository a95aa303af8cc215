/*
 * Finds the form of a subscription that is to be paid for, and shows its store price on the parent
 * product. UpdateServerPrice gets the form from GetChildShopItem, then looks for it among the
 * store's products by its product id.
 */
#include "wallet/AmazonStoreSupport.h"

#include <algorithm>

#include "engine/data/Text.h"
#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"
#include "wallet/MercanScriptable.h"

const ShopItem* AmazonStoreSupport::GetChildShopItem(const std::string& parentProductID,
                                                     const std::string& childProductID) {
  MercanScriptable& catalogue = MercanScriptable::Instance();
  // With a child named, the parent plays no part in the search.
  if (!childProductID.empty()) return catalogue.GetShopItemByProductID(childProductID);
  const std::vector<std::string> children = catalogue.GetChildProductIDs(parentProductID);
  if (children.size() == 1) return catalogue.GetShopItemByProductID(children.front());
  TSNLogger::LogError("There is not one child id corresponding to the parent id(" + parentProductID +
                      "), so it is not possible to specify which child product to pay for.");
  return nullptr;
}

void AmazonStoreSupport::UpdateServerPrice(const ShopItem& parentProduct, bool useSymbol,
                                           const std::string& childProductID) {
  const ShopItem* child = GetChildShopItem(parentProduct.productId, childProductID);
  if (!child) return;
  const auto& products = engine::Services::Current().store->Products();
  const auto known = std::ranges::find(products, child->productId, &engine::StoreProduct::storeId);
  // Without a match the price text saved earlier stays.
  if (known == products.end()) return;
  // The text is saved under the parent's id, not the child's, and the parent object itself does
  // not change.
  parentProduct.SetServerPrice(useSymbol ? known->priceText
                                         : known->currency + " " + engine::NumberText(known->price, "0.00"));
}
