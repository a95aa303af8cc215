#pragma once

#include "foundation/Host.h"

struct InventoryItem;

// Counts of each item how many came and went since the installation, and tells of each change.
class LogItemState {
 public:
  // Before the first scene. It begins with the services behind the game; an item that it never saw before counts from
  // what the player has of it.
  static void Start();

 private:
  static void SetItemState();
  static void OnChangedItem(const InventoryItem& item, int count);
  static void SendLog(const InventoryItem& item);
};
