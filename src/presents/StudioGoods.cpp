/*
 * Translates a server's item into goods of the game: Find chooses the meaning, Times multiplies a
 * product's contents, and StudioGoods logs what came out empty.
 */
#include "presents/StudioGoods.h"

#include <fmt/format.h>

#include <algorithm>

#include "foundation/TSNLogger.h"
#include "wallet/Items.h"
#include "wallet/MercanScriptable.h"

static Goods Times(const ShopItem* product, int factor) {
  Goods goods;
  // An unknown product is a null pointer and yields no goods.
  for (const auto& [id, count] : product ? product->rewards : Goods())
    goods.emplace_back(id, static_cast<int>(std::min<std::int64_t>(std::int64_t{count} * factor, 1'000'000'000)));
  return goods;
}

static Goods Find(const std::string& source, const std::string& item, int count) {
  static constexpr std::string_view package = "_pkg";  // behind the name of a product
  MercanScriptable& catalogue = MercanScriptable::Instance();
  if (count < 1 || item.empty()) return {};
  // These two names are settled before the source is looked at, so they count under any source.
  if (item == "gamemoney") return {{Item::Coins, count}};
  if (item == Item::PiggyBankCoins) return {{item, count}};
  if (source == "shop") return Times(catalogue.GetShopItemByID(item), count);
  if (!source.empty() && source != "inventory") return {};
  if (item.size() > package.size() && item.ends_with(package))
    return Times(catalogue.GetShopItemByID(item.substr(0, item.size() - package.size())), count);
  return catalogue.GetInventoryItemByID(item) ? Goods{{item, count}} : Goods();
}

Goods StudioGoods(const std::string& source, const std::string& item, int count) {
  Goods goods = Find(source, item, count);
  if (goods.empty())
    TSNLogger::LogWarning(fmt::format("a present that cannot be given stays: {} {} x {}", source, item, count));
  return goods;
}
