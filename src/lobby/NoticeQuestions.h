#pragma once

#include <vector>

#include "rewards/RewardAnimation.h"

// Invites to sign in with an account, which keeps the player's progress.
struct SaveYourProgressQuestion {
  const char* screen = "SaveYourProgressPopup";
};

// Apologises for an old fault, with a present.
struct UpdateNoticeQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "UpdateNoticePopup";
};
