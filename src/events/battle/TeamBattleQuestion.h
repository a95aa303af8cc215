#pragma once

#include <vector>

#include "rewards/RewardAnimation.h"

// The table of the battle, and at its end the share. Answers with what has been won, to fly home.
struct TeamBattleQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "TeamBattlePopup";
};
