#pragma once

#include <string>
#include <vector>

#include "foundation/Host.h"

// A reward on its way to where it is counted.
struct RewardAnimationData {
  std::string itemId;  // as in the wallet, or "collectionPiece_3"
  int itemCount = 0;
  Ref<SceneObject> to;  // for what has no counter of its own; nothing: the button into the next level
};

// Shows rewards that the player has already: they tumble out in the middle and fly home. Touches pass through.
struct RewardAnimationQuestion {
  const char* screen = "RewardAnimation";
  std::vector<RewardAnimationData> rewards;
};
