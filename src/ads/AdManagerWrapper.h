#pragma once

#include <string>

#include "foundation/Host.h"

// How a video ended.
enum class VideoResult : int {
  COMPLETE_SHOW,
  USER_CANCELED,
  SHOW_FAILED,
  NOT_POSSIBLE_TO_SHOW,
  LOAD_TIMEOUT,
  DAILY_LIMIT_REACHED
};

struct AdLoadResult {
  bool isAdLoadable = false;  // there was one to show
  VideoResult adResult = VideoResult::NOT_POSSIBLE_TO_SHOW;
};

// Rewarded videos, as the screens of the game ask for them.
class AdManagerWrapper {
 public:
  // Shows the video of that place, and tells how it ended once the player is back.
  static Task<AdLoadResult> Load(std::string zone);
};
