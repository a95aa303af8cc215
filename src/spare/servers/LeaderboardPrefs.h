#pragma once

#include <map>
#include <optional>
#include <string>

#include "events/rush/RushRecords.h"
#include "foundation/PlayerPrefs.h"

// How a group of racers stood when it was last seen.
struct LeaderboardData {
  RushTable itemDatas;
  engine::Date localEndTime;
};
BOOST_DESCRIBE_STRUCT(LeaderboardData, (), (itemDatas, localEndTime))

// Keeps such tables over restarts, those of each of the server's environments for themselves.
class LeaderboardPrefs {
 public:
  explicit LeaderboardPrefs(const std::string& environment) : base_("LeaderboardDataStorage_" + environment + "_") {}

  std::optional<LeaderboardData> Get(const std::string& key) { return Kept(key).Get(); }
  void Set(const std::string& key, const LeaderboardData& data) { Kept(key).Set(data); }

 private:
  using Entry = JsonPlayerPrefs<std::optional<LeaderboardData>>;
  Entry& Kept(const std::string& key) { return kept_.try_emplace(key, base_ + key).first->second; }

  const std::string base_;
  std::map<std::string, Entry> kept_;
};
