#pragma once

#include <string>

// The red dots that follow from the player's progress: presents that wait to be taken.
class RewardBadges {
 public:
  // All of them anew. Their views follow.
  static void CheckBadges();
  static void CheckStarChest();
  // One of them, which lasts as long as the program runs.
  static void Show(const std::string& path, bool isShown);
};
