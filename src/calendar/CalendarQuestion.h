#pragma once

#include <vector>

#include "gamelog/LogHelperDataSource.h"
#include "rewards/RewardAnimation.h"

// The seven days of the calendar. Its present is paid by the screen that shows it; the answer is what is still to fly
// home.
struct CalendarQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "LumisCalendarPopup";
  LogHelperDataSource::ChanceZone zone = LogHelperDataSource::ChanceZone::MainScene;
  LogHelperDataSource::ChanceType type = LogHelperDataSource::ChanceType::Start_Exposure;
};
