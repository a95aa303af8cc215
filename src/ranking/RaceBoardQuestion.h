#pragma once

#include <vector>

#include "rewards/RewardAnimation.h"

// The table of a race, and at its end the prize. Answers with what has been won, to fly home.
struct RaceBoardQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "StarRushBoardPopup";
  const char* sign = "Btn_StarRushBanner";  // of the race
};
