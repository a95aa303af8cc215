#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/Json.h"
#include "foundation/Singleton.h"

// Rewards that the studio grants to single players. One is taken in two steps, so that the server can tell what was
// handed out from what was only announced.
class ExchangeRewardManager : public Singleton<ExchangeRewardManager> {
 public:
  using LivesLong = void;

  struct Item {
    std::string itemId;
    int count = 0;
  };
  struct Reward {
    std::string uid;
    bool withoutPopup = false;
    std::string title, message, reason;
    std::vector<Item> items;

    // As it stands in the game's database, where it needs no popup unless it says so.
    static Reward Read(const std::string& uid, const engine::Json& record);
  };

  // Nothing is asked in nobody's name. `testDBName` is empty for the players' own.
  std::string appName, testDBName;

  // Nothing when there was no answer.
  Task<std::optional<std::vector<Reward>>> RequestCheckRewards(std::string userId);
  Task<bool> RequestStartConsumeReward(std::string userId, std::string rewardUId);
  Task<bool> RequestEndConsumeReward(std::string userId, std::string rewardUId);

 private:
  bool CanAsk() const;
};
