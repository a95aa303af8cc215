#pragma once

#include <boost/describe.hpp>
#include <string>

#include "engine/services/StoreService.h"
#include "wallet/Goods.h"

// How a product is paid: with money, through the store, or with something that the player does.
enum class ItemType : int { Cash2Item, Action2Item };
BOOST_DESCRIBE_ENUM(ItemType, Cash2Item, Action2Item)

// A product: what it costs and what it brings.
struct ShopItem {
  std::string id;
  ItemType type = ItemType::Cash2Item;
  std::string icon;
  engine::ProductType productType = engine::ProductType::Consumable;
  std::string name, description;
  bool enabled = true;  // can be bought at all
  Goods rewards;
  std::string price;      // in dollars
  std::string productId;  // the store's name for it; of an action "button@object.message"
  std::string parentId;   // the product that this one is a form of

  bool IsCashPrice() const { return type == ItemType::Cash2Item; }
  // False for what is taken out of the shop, and for what the player has for good.
  bool IsSellable() const;

  // As the store named it last, in the player's currency; in dollars until then.
  std::string GetPriceString() const;
  void SetServerPrice(const std::string& text) const;

  // The three parts of an action; "buy" for what costs money. A text of another form is logged and has none.
  std::string GetBuyButtonName() const;
  std::string GetActionTarget() const;
  std::string GetActionMethod() const;
};
BOOST_DESCRIBE_STRUCT(ShopItem, (),
                      (id, type, icon, productType, name, description, enabled, rewards, price, productId, parentId))
