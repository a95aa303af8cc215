/*
 * Finds one of the game's countdowns by its name, with a walk through a fixed table of their
 * addresses.
 */
#include "time/TimerTypeImpl.h"

#include <array>
#include <stdexcept>

const TimerType& TimerTypeImpl::Named(std::string_view name) {
  // Since the table holds addresses, the caller gets the shared constant itself and no copy. A
  // countdown that the header declares is found by name only if it is listed here too.
  static constexpr std::array all{&InfiniteHeart,
                                  &InfiniteColRow,
                                  &InfiniteBomb,
                                  &InfinitePop,
                                  &EpisodeMasterPackage_Remain,
                                  &HardLevelPackage_Block,
                                  &TeamRequestHeartCooltime,
                                  &TeamChestEnd,
                                  &TeamChestNextStart,
                                  &TeamRushEnd,
                                  &TeamRushNextStart,
                                  &EventShopEnd,
                                  &EventShopNextStart,
                                  &TreasureHuntEnd,
                                  &TreasureHuntNextStart,
                                  &StarRushEnd,
                                  &LeaderboardEnd,
                                  &LeaderboardNextStart,
                                  &ChampionsLeagueEnd,
                                  &HardLevelPackage_Banner};
  // The whole name must match, case included: "teamrushend" does not find TeamRushEnd and ends in
  // the throw below.
  for (const TimerType* type : all)
    if (type->ToString() == name) return *type;
  throw std::invalid_argument("there is no countdown named " + std::string(name));
}
