#pragma once

#include <string>

#include "foundation/Host.h"
#include "gamelog/LogHelperDataSource.h"

// Offers something for a video: shows the one of that place, and tells the player why nothing came of it, unless the
// player closed it. Success once it was watched to its end. `name` and `shown` are what the events call the offer and
// that its video came; without a name they are silent.
Task<LogHelperDataSource::ChanceResult> WatchVideo(std::string zone, std::string name = {}, const char* shown = "Show");
