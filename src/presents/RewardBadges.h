#pragma once

// The red dots that follow from the player's progress: presents that wait to be taken.
class RewardBadges {
 public:
  // All of them anew. Their views follow.
  static void CheckBadges();
  static void CheckStarChest();
};
