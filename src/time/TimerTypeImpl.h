#pragma once

#include <string_view>

#include "time/TimerManager.h"

// The countdowns of the game. Their numbers stand in stored records, their names in templates.
struct TimerTypeImpl {
  static inline const TimerType InfiniteHeart{0, "InfiniteHeart"}, InfiniteColRow{1, "InfiniteColRow"},
      InfiniteBomb{2, "InfiniteBomb"}, InfinitePop{3, "InfinitePop"},
      EpisodeMasterPackage_Remain{4, "EpisodeMasterPackage_Remain"},
      HardLevelPackage_Block{5, "HardLevelPackage_Block"}, TeamRequestHeartCooltime{6, "TeamRequestHeartCooltime"},
      TeamChestEnd{7, "TeamChestEnd"}, TeamChestNextStart{8, "TeamChestNextStart"}, TeamRushEnd{9, "TeamRushEnd"},
      TeamRushNextStart{10, "TeamRushNextStart"}, EventShopEnd{11, "EventShopEnd"},
      EventShopNextStart{12, "EventShopNextStart"}, TreasureHuntEnd{13, "TreasureHuntEnd"},
      TreasureHuntNextStart{14, "TreasureHuntNextStart"}, StarRushEnd{15, "StarRushEnd"},
      LeaderboardEnd{16, "LeaderboardEnd"}, LeaderboardNextStart{17, "LeaderboardNextStart"},
      ChampionsLeagueEnd{18, "ChampionsLeagueEnd"}, HardLevelPackage_Banner{19, "HardLevelPackage_Banner"};

  // Throws for a name that no countdown has.
  static const TimerType& Named(std::string_view name);
};
