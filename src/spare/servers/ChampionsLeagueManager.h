#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "foundation/PlayerPrefs.h"
#include "foundation/Singleton.h"

// A season of the first champions league. Times are milliseconds since 1970.
struct LeagueStep {
  int targetLevel = 0;  // the game's level, from 0 on
  int modifiedMoveCount = 0, difficulty = 0;
};
BOOST_DESCRIBE_STRUCT(LeagueStep, (), (targetLevel, modifiedMoveCount, difficulty))

struct LeagueReward {
  std::string itemId;
  int count = 0;
};
BOOST_DESCRIBE_STRUCT(LeagueReward, (), (itemId, count))

struct LeagueSeason {
  std::string seasonId;
  std::int64_t startTimestamp = 0, endTimestamp = 0;
  int enterableLevel = 0, lastLevel = 0;
  std::vector<LeagueStep> levels;
  std::vector<LeagueReward> rewards;
  std::vector<int> difficultyDistribution;
};
BOOST_DESCRIBE_STRUCT(LeagueSeason, (),
                      (seasonId, startTimestamp, endTimestamp, enterableLevel, lastLevel, levels, rewards,
                       difficultyDistribution))

struct LeagueUser {
  std::string userId;
  int joinIndex = 0, trophyCount = 0;
  std::int64_t updateTime = 0;
  bool isRewarded = false;
};
BOOST_DESCRIBE_STRUCT(LeagueUser, (), (userId, joinIndex, trophyCount, updateTime, isRewarded))

// The rivals among whom the player stands, the first one ahead: more trophies, or as many for longer.
struct LeagueTable {
  std::string seasonId, tableId;
  std::int64_t startTimestamp = 0, endTimestamp = 0;
  std::vector<LeagueUser> users;

  const LeagueUser* Find(const std::string& userId) const;
};
BOOST_DESCRIBE_STRUCT(LeagueTable, (), (seasonId, tableId, startTimestamp, endTimestamp, users))

// The first champions league, before the weekly one: each season has its levels in a fixed order, and a table of rivals
// who win them. What it knows it keeps over restarts; a request that fails changes nothing.
class ChampionsLeagueManager : public Singleton<ChampionsLeagueManager> {
 public:
  using LivesLong = void;

  std::string appName;
  Event<const LeagueSeason&> onLeagueInfoUpdated;

  std::optional<LeagueSeason> Season() const;
  std::optional<LeagueTable> Table() const;
  // The same for a player; that of somebody else is forgotten.
  std::optional<LeagueTable> ReadTableInfoFromLocalData(const std::string& userId);
  // How many of the season's levels the player has won, as far as anybody knows.
  int GetCurrentLevel(const std::string& userId) const;
  // The next one; they begin anew after the last. Nothing without a season.
  std::optional<LeagueStep> GetCurrentTargetLevelData(const std::string& userId) const;

  // Asks for the season, unless the one that is kept still runs, and for news of the table.
  Task<> LoadLeagueInfo();
  Task<> LevelClear(std::string userId);
  // Forgets the table and, if there was one, the levels that were won.
  void ResetTableInfo();
  // Season, table and won levels.
  void RemoveAllLocalDatas();

  enum class RequestResult { NetworkUnreachable, NoTable, Ok };
  Task<RequestResult> RequestGetChampionsLeagueTableByUserId(std::string userId);
  Task<RequestResult> RequestUpdateChampionsLeagueProgress(std::string userId);
  Task<bool> RequestGetChampionsLeagueReward(std::string userId);
  Task<bool> RequestDeleteUser(std::string userId);

 private:
  // Won levels of a season.
  struct Progress {
    std::string seasonId;
    int level = 0;
    BOOST_DESCRIBE_CLASS(Progress, (), (seasonId, level), (), ())
  };
  Task<> RequestSeason();
  std::string SeasonId() const;
  int KeptLevel() const;

  mutable JsonPlayerPrefs<LeagueSeason> season_{"FirstLeagueSeason"};
  mutable JsonPlayerPrefs<LeagueTable> table_{"FirstLeagueTable"};
  mutable JsonPlayerPrefs<Progress> progress_{"FirstLeagueLevel"};
};
