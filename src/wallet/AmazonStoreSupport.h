#pragma once

#include <string>

struct ShopItem;

// One of the stores sells a subscription in several forms, each a product of its own below that of the game.
class AmazonStoreSupport {
 public:
  // The form that is named, or the only one. An error, and nothing, where there is a choice and none is made.
  static const ShopItem* GetChildShopItem(const std::string& parentProductID, const std::string& childProductID = {});
  // Lets the product cost what that form costs: "$ 4.99", or "USD 4.99" without the symbol.
  static void UpdateServerPrice(const ShopItem& parentProduct, bool useSymbol, const std::string& childProductID = {});
};
