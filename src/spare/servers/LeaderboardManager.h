#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "foundation/Singleton.h"

// What the server of the leaderboard's seasons keeps of a player or of a team: medals, helps, names.
struct InfoDictionary {
  std::map<std::string, std::string> texts;
  std::map<std::string, int> numbers;

  // Empty or 0 for what is not there.
  std::string Text(const std::string& key) const;
  int Number(const std::string& key) const;
};

// The three best players of a past season; nobody's dictionary is empty.
struct IndividualHallOfFameInfo {
  std::string seasonId;
  InfoDictionary gold, silver, bronze;

  // "Jan - Mar 2024"; nothing for a season whose id tells no time.
  std::string Period() const;
};

struct MemberSeasonHelpInfo {
  std::string userId;
  int seasonHelps = 0;
};

// How the season stands, by the last answers.
struct LeaderboardInfo {
  std::string seasonUId;
  std::int64_t startTime = 0, endTime = 0, nextStartTime = 0;  // milliseconds since 1970
  bool isSuccess = false;                                      // the scores are saved
  int goldMedalCount = 0, silverMedalCount = 0, bronzeMedalCount = 0;
  int seasonHelpsCount = 0, teamSeasonHelpsCount = 0;
  int myTeamRank = 0;
  InfoDictionary myTeamRankInfo;
  std::vector<InfoDictionary> teamRankInfo;
  std::vector<IndividualHallOfFameInfo> individualHallOfFameInfo;

  bool HasData() const;
};

// Who the player is to that server. `leaveTeam`: the player is about to go.
class ILeaderboardUserInfo {
 public:
  virtual ~ILeaderboardUserInfo() = default;
  virtual std::string GetUserId() const = 0;
  virtual std::string GetCountry() const = 0;
  virtual std::int64_t GetUserScore() const = 0;
  virtual InfoDictionary GetInfo(bool leaveTeam) const = 0;
  virtual InfoDictionary GetInfoOfKickedMember() const = 0;
};
class ILeaderboardTeamInfo {
 public:
  virtual ~ILeaderboardTeamInfo() = default;
  virtual std::string GetTeamId() const = 0;
  virtual std::int64_t GetTeamScore() const = 0;
  virtual InfoDictionary GetInfo(bool leaveTeam) const = 0;
  virtual InfoDictionary GetInfoOfKickedMember() const = 0;
};

// Asks the server of the leaderboard's seasons. Without both providers nothing is asked; a request that fails changes
// nothing.
class LeaderboardManager : public Singleton<LeaderboardManager> {
 public:
  using LivesLong = void;

  LeaderboardInfo info;
  std::unique_ptr<ILeaderboardUserInfo> userInfo;
  std::unique_ptr<ILeaderboardTeamInfo> teamInfo;

  Task<> RequestGetLeaderboardState();
  Task<> RequestSaveInfoDictionary();
  Task<> RequestKickMemberInfoDic(std::string kickMemberId);
  Task<> RequestResetInfoDictionary(std::int64_t teamScore, int teamMemberCount);
  Task<> RequestSaveLeaderboardScore();
  // Both of the above, once there is a season.
  Task<> UpdateLeaderboardUserData();

  Task<> GetLeaderboardGlobalTeamRank();
  Task<> GetLeaderboardIndividualHallOfFame();
  Task<std::vector<MemberSeasonHelpInfo>> GetMemberSeasonHelpsInfo(std::vector<std::string> memberList);

 private:
  bool CanAsk() const { return userInfo && teamInfo; }
  Task<> SaveInfo(std::string userId, std::string teamId, InfoDictionary user, InfoDictionary team);
};
