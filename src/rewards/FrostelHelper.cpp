/*
 * Fetches the presents that the server keeps, collects them, turns them into goods and words the
 * notice for the player. LoadItems brings the items, and ReceiveMultipleItems sends their ids back
 * to have them struck off. Contents translates a single item into goods by way of the catalogue.
 */
#include "rewards/FrostelHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "account/JsonService.h"
#include "account/VantorHelper.h"
#include "foundation/TSNLogger.h"
#include "utilities/Collections.h"
#include "wallet/MercanScriptable.h"

static constexpr JsonService gifts{"frostel"};

static int Times(int count, int factor) {
  // Multiplied in 64 bits because an int could overflow: 50000 times 50000 is 2500000000. The
  // result stays below InventoryItem::unlimited, so a large gift never turns into that mark.
  return static_cast<int>(std::min<std::int64_t>(std::int64_t{count} * factor, InventoryItem::unlimited - 1));
}

Goods ItemInfo::Contents() const {
  MercanScriptable& catalogue = MercanScriptable::Instance();
  if (itemCount < 1 || itemId.empty() || IsNotice()) return {};
  // The piggy bank passes whatever its type says; other ids must be of type "inventory" and known
  // to the catalogue.
  if (itemId == "piggybank" || (type == "inventory" && catalogue.GetInventoryItemByID(itemId)))
    return {{itemId, itemCount}};
  Goods goods;
  // A shop product counts as many times as the gift says: one that holds 3 of a thing, given
  // twice, yields 6.
  if (const ShopItem* product = type == "shop" ? catalogue.GetShopItemByID(itemId) : nullptr)
    for (const auto& [id, count] : product->rewards) goods.emplace_back(id, Times(count, itemCount));
  // Also reached by a known product without rewards; the caller gets an empty list.
  if (goods.empty()) TSNLogger::LogWarning(fmt::format("a gift of no known kind: {} {}", type, itemId));
  return goods;
}

Task<std::optional<FrostelHelper::Items>> FrostelHelper::LoadItems() {
  if (!VantorHelper::IsReady()) co_return std::nullopt;
  auto reply = co_await gifts.Ask<LoadItemsResult>("/LoadItems");
  if (!reply) co_return std::nullopt;
  co_return std::move(reply.record.items);
}

Task<std::optional<bool>> FrostelHelper::ReceiveMultipleItems(Items items) {
  // A plain no, not a lost answer: nothing has been asked of the server yet.
  if (!VantorHelper::IsReady()) co_return false;
  ReceiveMultipleItemsParam param;
  // Moves the ids out of this function's own copy of the items.
  for (ItemInfo& item : items) param.itemIds.push_back(std::move(item._id));
  const auto reply = co_await gifts.Ask<TSBSResponse>("/ReceiveMultipleItems", param);
  // Silence has to be told apart first, since the conversion to bool below knows only yes and no.
  if (reply.IsSilence()) co_return std::nullopt;
  co_return bool(reply);
}

// ---- words ----

std::string FrostelHelper::GetTitle(const Items& items) {
  const std::string& title = items.at(0).inGameNotiTitle;
  return title.empty() ? "Received Items" : title;
}

std::string FrostelHelper::GetDescription(const Items& items) {
  // The first item with a message speaks for all of them, even if it is a notice; notices get no
  // line of their own in the list.
  const auto message = std::ranges::find_if_not(items, &std::string::empty, &ItemInfo::inGameNotiMsg);
  std::vector<std::string> lines;
  if (message != items.end()) lines.push_back(message->inGameNotiMsg);
  for (const ItemInfo& item : items)
    if (!item.IsNotice()) lines.push_back(fmt::format("- [{}] {} : {}", item.type, item.itemName, item.itemCount));
  return utility::Join(lines, '\n');
}
