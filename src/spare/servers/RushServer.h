#pragma once

#include <map>
#include <string>
#include <vector>

#include "events/rush/RushRecords.h"

// What the server of the star rush offers beside that which the race asks.
namespace rushServer {

struct WaitingReward {
  std::map<std::string, engine::Json> reward;
  std::vector<std::string> rankingIds;  // in which it was won
};

// Nothing when there was no answer.
Task<std::optional<WaitingReward>> GetReward();

// Its answer about the rankings as it once was, for work without a server.
GetRankingsResult SampleRankings();

}  // namespace rushServer
