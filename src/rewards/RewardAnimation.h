#pragma once

#include <string>
#include <vector>

#include "foundation/Host.h"
#include "wallet/Goods.h"

// A reward on its way to where it is counted.
struct RewardAnimationData {
  std::string itemId;  // as in the wallet, or a piece of a friend
  int itemCount = 0;
  Ref<SceneObject> to;  // for what has no counter of its own; nothing: the button into the next level
};

// Each to its counter, or all of them `to` one place.
inline std::vector<RewardAnimationData> FlyingHome(const Goods& goods, const Ref<SceneObject>& to = {}) {
  std::vector<RewardAnimationData> flying;
  for (const auto& [id, count] : goods) flying.push_back({.itemId = id, .itemCount = count, .to = to});
  return flying;
}

// Shows rewards that the player has already: they tumble out in the middle and fly home. Touches pass through.
struct RewardAnimationQuestion {
  const char* screen = "RewardAnimation";
  std::vector<RewardAnimationData> rewards;
};
