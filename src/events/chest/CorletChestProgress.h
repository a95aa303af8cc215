#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/Date.h"
#include "events/team/ReadGoods.h"
#include "events/team/TeamEventMessages.h"

// A chest that the team opens with so many stars.
struct PublicReward {
  std::string DBId;
  int GoalCount = 0;
  Goods Prizes;
  bool DidAchieve = false, DidClaim = false;  // opened by the team, taken by the player

  bool CanClaim() const { return DidAchieve && !DidClaim; }
};

// For those who have brought most, by their place from 1 on.
struct PrivateReward {
  int Ranking = 0;
  Goods Prizes;
  bool DidClaim = false;
};

struct TeamChestMember {
  std::string UserId, DisplayName;
  int ContributedPointCount = 0;
  engine::Date LatestContributedDateTime;
};

// How a team stands in the event of the chest.
struct CorletChestProgress {
  std::string EventId, TeamId, TeamName;
  int BadgeIndex = 0;
  int TotalPoints = 0;
  int Tier = 0;                             // the chest's level
  std::vector<PublicReward> PublicRewards;  // the lowest goal first
  std::vector<PrivateReward> PrivateRewardsInfo;
  std::optional<PrivateReward> MyPrivateReward;
  std::vector<TeamChestMember> Members;
  bool CanAccessPublicReward = false;  // whoever has taken a chest with another team takes none here

  static CorletChestProgress Of(const ClickBadgeResponse& answer, const std::string& eventId,
                                const std::string& teamId);

  bool HasData() const { return !TeamId.empty(); }
  const TeamChestMember* FindMember(const std::string& userId) const;
  bool DidAchieveAllTheGoals() const;
  // An opened chest, for somebody who has brought a star at least.
  bool HasClaimablePublicReward(const std::string& userId) const;
  bool HasClaimablePrivateReward() const { return MyPrivateReward && !MyPrivateReward->DidClaim; }
};
