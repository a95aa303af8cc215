#pragma once

#include <boost/describe.hpp>
#include <map>
#include <string>
#include <vector>

#include "rewards/EarnAndSpend.h"

// What the servers of races have in common.

// By place, from "1" on: items and how many.
using RewardsByPlace = std::map<std::string, std::map<std::string, int>>;

inline std::vector<Goods> PrizesOf(const RewardsByPlace& rewards) {
  std::vector<Goods> prizes;
  for (auto prize = rewards.find("1"); prize != rewards.end(); prize = rewards.find(std::to_string(prizes.size() + 1)))
    prizes.emplace_back(prize->second.begin(), prize->second.end());
  return prizes;
}

struct RaceDevice {
  std::string deviceId;
};
BOOST_DESCRIBE_STRUCT(RaceDevice, (), (deviceId))

struct RaceRanking {
  std::string deviceId, rankingId;
};
BOOST_DESCRIBE_STRUCT(RaceRanking, (), (deviceId, rankingId))
