#pragma once

#include <vector>

#include "rewards/RewardAnimation.h"

// The weekday's mission. It is paid by the screen that shows it; the answer is what is still to fly home.
struct DailyMissionQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "DailyMissionPopup";
  int gained = 0;  // since the player saw it last
};
