#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "account/AccountRecords.h"

// What the game and the server say to each other of presents, as JSON.

// What the studio has for one player, as the server keeps it until the game has collected it.
struct ItemInfo {
  std::string _id;     // of this gift
  std::string type;    // "inventory": an item of the wallet; "shop": all that a product brings
  std::string itemId;  // "notification": nothing but words
  std::string itemName;
  int itemCount = 0;
  std::string inGameNotiTitle, inGameNotiMsg;

  bool IsNotice() const { return itemId == "notification"; }
};
BOOST_DESCRIBE_STRUCT(ItemInfo, (), (_id, type, itemId, itemName, itemCount, inGameNotiTitle, inGameNotiMsg))

struct LoadItemsResult : TSBSResponse {
  std::vector<ItemInfo> items;
};
BOOST_DESCRIBE_STRUCT(LoadItemsResult, (TSBSResponse), (items))

struct ReceiveMultipleItemsParam {
  std::vector<std::string> itemIds;
};
BOOST_DESCRIBE_STRUCT(ReceiveMultipleItemsParam, (), (itemIds))
