#pragma once

#include "foundation/SettingsAsset.h"
#include "wallet/InventoryItem.h"
#include "wallet/ShopItem.h"

// The catalogue: everything that can be owned, and everything that is sold. Searches give nothing where nothing fits.
struct MercanScriptable : SingletonScriptableBase<MercanScriptable> {
  static constexpr std::string_view assetPath = "MercanScriptable";

  std::vector<InventoryItem> inventoryItems;
  std::vector<ShopItem> shopItems;

  static MercanScriptable& Instance();

  const InventoryItem* GetInventoryItemByID(std::string_view id) const;
  ShopItem* GetShopItemByID(std::string_view id);
  // For whoever cannot go on without it: throws when there is none.
  const ShopItem& ShopItemOf(std::string_view id);
  // By the name that the store knows.
  ShopItem* GetShopItemByProductID(std::string_view id);
  // The forms in which that product is sold.
  std::vector<std::string> GetChildProductIDs(std::string_view parentProductId);

  BOOST_DESCRIBE_CLASS(MercanScriptable, (), (inventoryItems, shopItems), (), ())
};
