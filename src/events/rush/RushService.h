#pragma once

#include "ranking/RaceService.h"

// The server of the star rush. It knows a player by account and device.
class RushService : public RaceService {
 public:
  RushService() : RaceService("") {}

  Task<std::optional<std::vector<RaceSeason>>> Look(std::string joined) override;
  Task<std::optional<RaceSeason>> Join(RaceSeason season) override;
  Task<std::optional<RaceSeason>> Tell(RaceSeason season, int score) override;
  Task<Answer> AskForPrize(RaceSeason season) override;
  Task<bool> Confirm(RaceSeason season) override;
};
