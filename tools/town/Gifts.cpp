// What the studio has for each player, once.

#include <cstdlib>

#include "presents/FrostelRecords.h"
#include "tools/town/Service.h"

namespace town {

// One row is enough, and the gift is known by its name alone: whoever has received ITEM=70 is not
// offered ITEM=90 later.
static bool IsReceived(Visit& visit, const std::string& account, const std::string& gift) {
  return !visit.database.Run("select * from received where account = ? and gift = ?", {account, gift}).empty();
}

static ItemInfo Gift(const std::string& item, const std::string& value) {
  // The number decides the kind: "70" gives 70 pieces for the inventory, while "Hello" reads as 0
  // and becomes a notice with that text. "0" is a notice too, and a text that begins with a
  // number, such as "3 wishes", counts as 3 pieces.
  const int count = std::atoi(value.c_str());
  if (count == 0) return {._id = item, .itemId = "notification", .inGameNotiTitle = "News", .inGameNotiMsg = value};
  return {._id = item, .type = "inventory", .itemId = item, .itemName = item, .itemCount = count};
}

// Loading marks nothing as received, so a gift is offered again at each call until
// ReceiveMultipleItems has written it down.
static LoadItemsResult LoadItems(Visit& visit, const std::string& account) {
  LoadItemsResult answer;
  answer.result = "success";
  for (const auto& [item, value] : visit.told)
    if (!IsReceived(visit, account, item)) answer.items.push_back(Gift(item, value));
  return answer;
}

// All of them or none, and each once, whichever device asks.
static TSBSResponse ReceiveMultipleItems(Visit& visit, const std::string& account,
                                         const ReceiveMultipleItemsParam& param) {
  // All gifts are checked before the first is written: if the second of three was received before,
  // the answer is a failure and the first stays open.
  for (const std::string& gift : param.itemIds)
    if (IsReceived(visit, account, gift)) return {"failure", gift + " was received before"};
  for (const std::string& gift : param.itemIds)
    visit.database.Run("insert into received values (?, ?)", {account, gift});
  return {"success", ""};
}

extern const Service gifts{.name = "gifts",
                           .settings = {"frostel.url"},
                           .words = {{"ITEM=70", "what the studio has for each player, once; a text is a notice"}},
                           .rows = {{"POST", "/LoadItems", AccountJson<LoadItems>},
                                    {"POST", "/ReceiveMultipleItems", AccountJson<ReceiveMultipleItems>}},
                           .tables = {"create table if not exists received (account, gift)"}};

}  // namespace town
