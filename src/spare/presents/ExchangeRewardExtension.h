#pragma once

#include "spare/servers/ExchangeRewardManager.h"

// Hands the exchange rewards out while the player is in the lobby: some without a word, the others as letters.
class ExchangeRewardExtension : public Singleton<ExchangeRewardExtension> {
 public:
  using LivesLong = void;

  std::vector<ExchangeRewardManager::Reward> rewardInfos;

  // Looks what waits.
  Task<> CheckRewards();
  Task<> CheckAndConsumeReward();
};
