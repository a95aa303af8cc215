#pragma once

#include <string>

#include "foundation/Host.h"
#include "gamelog/LogHelperDataSource.h"

// What the events call an offer: once its video was watched, and as it came. Without a name they are silent.
struct VideoNames {
  std::string watched;
  std::string shown = watched;
  const char* step = "Show";  // that it came
};

// Offers something for a video: shows the one of that place, and tells the player why nothing came of it, unless the
// player closed it. Success once it was watched to its end.
Task<LogHelperDataSource::ChanceResult> WatchVideo(std::string zone, VideoNames names = {});
