#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <vector>

#include "cloudcopy/DataConverterBase.h"
#include "player/PlayerRecords.h"
#include "rewards/Claims.h"

// How far the player has come, as the cloud copy keeps it. Whatever holds nothing is left out behind Index.
struct UserGameData {
  static constexpr const char* key = "usergamedata";
  // Under which a device notes that the first team has brought its coins.
  static constexpr const char* firstTeamKey = "IsFirstCorletJoinRewarded";

  int levelClearCount = 0;
  int starCount = 0;
  int coinCount = 0;     // for the player's eyes; the coins come with the wallet
  std::string starList;  // of each won level, the highest first
  std::string username;
  std::string Key = key, ConverterKey = key;
  int Index = -1;
  std::optional<std::string> collectionInfo;       // the album of friends
  std::optional<std::vector<Data::Timer>> timers;  // unlimited lives and boosters
  std::optional<std::string> episodeRewardInfo;    // chests: "1|1|0"
  std::optional<bool> isShowedTutorial;            // the first boosters were given
  std::optional<std::string> calendar;           // the last present, and which were taken: "2026/08/11 19:05:00|1|1|0"
  std::optional<std::string> missionRewardDate;  // the last day whose mission has paid: "2026-08-11"
  std::optional<int> piggyBankCoin;
  // Games of older versions lack these, and so tell nothing of them.
  std::optional<int> streak;  // levels won in a row
  std::optional<std::vector<Data::PostSystem>> posts;
  std::optional<std::vector<std::string>> takenPosts;
  std::optional<bool> isFirstTeamPaid;
  std::optional<std::vector<Claim>> claims;  // presents that servers pay: asked for, and paid

  static UserGameData Of(const std::string& record);
  std::string Text() const;
};
BOOST_DESCRIBE_STRUCT(UserGameData, (),
                      (levelClearCount, starCount, coinCount, starList, username, Key, ConverterKey, Index,
                       collectionInfo, timers, episodeRewardInfo, isShowedTutorial, calendar, missionRewardDate,
                       piggyBankCoin, streak, posts, takenPosts, isFirstTeamPaid, claims))

class UserGameDataConverter : public DataConverterBase {
 public:
  std::string Key() const override { return UserGameData::key; }
  bool IsReadyToSync() const override;
  std::string LoadFromClient() const override;
  void SaveToClient(const std::string& record) override;
  std::optional<std::string> Read(const std::string& foreign) const override;
  void MakeRoom() override;
  std::string Join(const std::string& theirs, const std::string& ours,
                   const std::optional<std::string>& agreed) const override;
};
