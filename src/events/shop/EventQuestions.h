#pragma once

#include <string>
#include <vector>

#include "rewards/RewardAnimation.h"

// What other rooms open of the events.

// The shop where bears are changed for goods. It answers what is still to fly home.
struct EventShopQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "EventShopPopup";
  std::string referrer = "Banner";  // "Popup": the game opened it by itself
};

// The treasure map. Its boxes let their goods fly home by themselves.
struct TreasureHuntQuestion {
  const char* screen = "FindingTreasurePopup";
  std::string referrer = "mainSceneBanner";  // or "eventSceneBanner", "mainSceneAutoPopup"
};
