#pragma once

// The red dots that follow from the player's progress: rewards of finished episodes, the star chest.
class RewardBadges {
 public:
  // All of them anew. Their views follow.
  static void CheckBadges();
  static void CheckStarChest();
};
