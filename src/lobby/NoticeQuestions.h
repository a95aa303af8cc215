#pragma once

#include <vector>

#include "rewards/RewardAnimation.h"

// Apologises for an old fault, with a present.
struct UpdateNoticeQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "UpdateNoticePopup";
};
