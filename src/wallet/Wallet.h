#pragma once

#include <deque>
#include <string>

#include "engine/core/Event.h"
#include "wallet/InventoryItem.h"

struct ShopItem;

// What the player owns: coins, lives, stars, boosters, purchases that last. It is there from the first question on. A
// change lasts like any other of the preferences: goods and price that change within one frame are never torn apart.
//
// `where` tells those who count why something came or went: "iap" for bought goods, "restore" for what only comes back.
class Wallet {
 public:
  static int GetItemCount(const std::string& id);
  // Nothing for what the player never had.
  static const InventoryItem* Get(const std::string& id);
  static const std::deque<InventoryItem>& inventory();
  // A purchase that lasts is among them.
  static bool hasNonConsumable();
  // What it held could not be read at this start.
  static bool hasBegunAnew();

  static void Gain(const std::string& id, int count, const std::string& where = {});
  // All that the product brings. What it brings without end becomes endless.
  static void Gain(const ShopItem& product, const std::string& where);
  // Takes what is there when it is less than `count`; false when there is none.
  static bool Use(const std::string& id, int count, const std::string& where = {});
  // The product's money went back: so do its goods, as far as they are still there.
  static void Refund(const ShopItem& product);

  // The item as it is now, and by how much it was asked to change.
  static engine::Event<const InventoryItem&, int>& itemChangedCallback();

  // ---- as a text, ["heart",5,"lumicoin",1200], for the copy that the player keeps elsewhere ----

  static std::string ToJson();
  // Takes the counts that the text names and leaves the others.
  static void LoadFromJson(const std::string& json, bool ignoreChangedEvent);
  // After each load.
  static engine::Event<>& loadingDoneCallback();

 private:
  class Store;
  static Store& Current();
};
