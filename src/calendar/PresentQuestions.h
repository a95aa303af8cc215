#pragma once

#include <vector>

#include "gamelog/LogHelperDataSource.h"
#include "rewards/RewardAnimation.h"

// What the lobby opens of the presents. They are paid by the screen that shows them; the answer is what is still to fly
// home.

// The seven days of the calendar.
struct CalendarQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "LumisCalendarPopup";
  LogHelperDataSource::ChanceZone zone = LogHelperDataSource::ChanceZone::MainScene;
  LogHelperDataSource::ChanceType type = LogHelperDataSource::ChanceType::Start_Exposure;
};

// The weekday's mission.
struct DailyMissionQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "DailyMissionPopup";
  int gained = 0;  // since the player saw it last
};
