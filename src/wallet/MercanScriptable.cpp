/*
 * Searches the catalogue's lists by id or by the store's product id. The lookups share Find, which
 * gives the first match or null; ShopItemOf turns that null into an exception.
 */
#include "wallet/MercanScriptable.h"

#include <algorithm>

#include "foundation/Assertion.h"

// Here, so that its readers need not know how the catalogue is read.
MercanScriptable& MercanScriptable::Instance() { return SingletonScriptableBase::Instance(); }

// The return type follows the list: a const one gives a pointer to const. The pointer leads into
// the vector itself, so it is valid only until the list is reallocated or the item moves.
template <class List>
static auto Find(List& list, std::string_view id, auto key, std::string_view question) -> decltype(list.data()) {
  Assertion::Check(!id.empty(), std::string(question) + " was asked for nothing");
  const auto found = std::ranges::find(list, id, key);
  return found == list.end() ? nullptr : &*found;
}

const InventoryItem* MercanScriptable::GetInventoryItemByID(std::string_view id) const {
  return Find(inventoryItems, id, &InventoryItem::id, "GetInventoryItemByID");
}
ShopItem* MercanScriptable::GetShopItemByID(std::string_view id) {
  return Find(shopItems, id, &ShopItem::id, "GetShopItemByID");
}
const ShopItem& MercanScriptable::ShopItemOf(std::string_view id) {
  if (const ShopItem* found = GetShopItemByID(id)) return *found;
  throw std::invalid_argument("the catalogue has no '" + std::string(id) + "'");
}
ShopItem* MercanScriptable::GetShopItemByProductID(std::string_view id) {
  return Find(shopItems, id, &ShopItem::productId, "GetShopItemByProductID");
}

std::vector<std::string> MercanScriptable::GetChildProductIDs(std::string_view parentProductId) {
  std::vector<std::string> ids;
  const ShopItem* parent = GetShopItemByProductID(parentProductId);
  // An unknown parent gives the same empty list as one without forms.
  if (!parent) return ids;
  // parentId holds the parent's catalogue id, not its product id, which is why the parent is
  // looked up first.
  for (const ShopItem& item : shopItems)
    if (item.parentId == parent->id) ids.push_back(item.productId);
  return ids;
}
