#pragma once

#include "ranking/RaceService.h"

// The server of the weekly league. It keeps the prizes until they are received, but not who has seen the end.
class WeeklyService : public RaceService {
 public:
  WeeklyService() : RaceService("/weekly") {}

  Task<std::optional<std::vector<RaceSeason>>> Look(std::string joined) override;
  Task<std::optional<RaceSeason>> Join(RaceSeason season) override;
  Task<std::optional<RaceSeason>> Tell(RaceSeason season, int score) override;
  Task<Answer> AskForPrize(RaceSeason season) override;
  Task<bool> Confirm(RaceSeason) override { co_return true; }

 private:
  bool mayHaveCounted_ = false;  // what it was told last, for its answer was lost
};
