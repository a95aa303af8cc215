#pragma once

#include "rewards/RewardAnimation.h"

enum class ChestType : int {
  STARCHEST,
  PACKCLEAR,  // of an episode
  REWARD_DAY1,
  REWARD_DAY2,
  REWARD_DAY3,
  REWARD_DAY4,
  REWARD_DAY5,
  REWARD_DAY6,
  REWARD_DAY7,
  TEAMCHEST_LV1,
  TEAMCHEST_LV2,
  TEAMCHEST_LV3,
  TEAMCHEST_LV4,
  TEAMCHEST_LV5,
  TEAMCHEST_LV6,
  TREASURE_BONUS,  // of the treasure hunt
  TREASURE_FINAL
};

// Tells what a chest holds that cannot be opened yet.
struct ChestNoticeQuestion {
  const char* screen = "ChestNoticePopup";
  ChestType type = ChestType::STARCHEST;
  int index = 0;  // of the episode
};

// Opens a chest, and answers what the player got out of it.
struct ChestOpenQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "ChestOpenPopup";
  ChestType type = ChestType::STARCHEST;
  int index = 0;  // of the episode
  Goods paid;     // what the player has out of it already; without any, opening it pays
};
