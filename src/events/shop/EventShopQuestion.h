#pragma once

#include <string>
#include <vector>

#include "rewards/RewardAnimation.h"

// The shop where bears are changed for goods. It answers what is still to fly home.
struct EventShopQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "EventShopPopup";
  std::string referrer = "Banner";  // "Popup": the game opened it by itself
};
