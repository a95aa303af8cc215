#pragma once

#include "ranking/service/RaceService.h"

// The server of the star rush. It knows a player by account and device.
class RushService : public RaceService {
 public:
  Task<std::optional<std::vector<RaceSeason>>> Look() override;
  Task<std::optional<RaceSeason>> Join(RaceSeason season) override;
  Task<std::optional<RaceSeason>> Tell(RaceSeason season, int score) override;
  Task<Answer> AskForPrize(RaceSeason season) override;
  Task<bool> Confirm(RaceSeason season) override;

 private:
  bool knowsDevice_ = false;  // told in this run
};
