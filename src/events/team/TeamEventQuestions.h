#pragma once

#include <vector>

#include "engine/data/Date.h"
#include "events/chest/CorletChestProgress.h"
#include "rewards/RewardAnimation.h"

// The chest of a team, in the event that runs or in one that is over. What it holds is paid and flies home from there.
struct CorletChestQuestion {
  const char* screen = "CorletChestPopup";
  CorletChestProgress progress;
  engine::Date end;
};

// The table of the battle, and at its end the share. Answers with what has been won, to fly home.
struct TeamBattleQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "TeamBattlePopup";
};

// Tells whoever cannot take part how it goes. Another layout is another event.
struct TeamEventGuideQuestion {
  const char* screen = "CorletChestTutorialPopup";
};
