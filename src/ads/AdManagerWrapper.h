#pragma once

#include <string>

#include "ads/AdUnits.h"
#include "foundation/Host.h"

struct AdLoadResult {
  bool isAdLoadable = false;  // there was one to show
  VideoResult adResult = VideoResult::NOT_POSSIBLE_TO_SHOW;
};

// Rewarded videos, as the screens of the game ask for them.
class AdManagerWrapper {
 public:
  // Shows the video of that place, and tells how it ended once the player is back.
  static Task<AdLoadResult> Load(std::string zone);
  // There is none just now.
  static void ShowTimeoutPopup();
};
