#pragma once

#include <optional>
#include <string>
#include <vector>

#include "foundation/Host.h"
#include "rewards/FrostelRecords.h"

// Presents that the studio has for the player. The server keeps them until the game has collected them.
class FrostelHelper {
 public:
  using Items = std::vector<ItemInfo>;

  // What waits for the player's account, or nothing when that cannot be found out.
  static Task<std::optional<Items>> LoadItems();
  // The server strikes them off. Whether it did: only then do they belong to the player. Nothing if its answer was
  // lost.
  static Task<std::optional<bool>> ReceiveMultipleItems(Items items);

  // For the player. There must be one at least.
  static std::string GetTitle(const Items& items);
  static std::string GetDescription(const Items& items);
};
