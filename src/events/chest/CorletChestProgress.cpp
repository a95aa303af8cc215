/*
 * Turns the server's answer about a team's chest into one CorletChestProgress and tells from it
 * what a player may still take. Of reads the team's chests and rank rewards first and then lays
 * the player's own claims over them. The queries work on that finished copy alone and change
 * nothing.
 */
#include "events/chest/CorletChestProgress.h"

#include <algorithm>

#include "engine/data/Text.h"

static std::vector<PublicReward> ReadChests(const ChestsByTier& tiers) {
  std::vector<PublicReward> chests;
  for (const auto& [tier, rewards] : tiers)
    for (const auto& [id, chest] : rewards)
      chests.push_back({id, chest.goal, ReadGoods(chest.item), chest.opened, chest.rewarded});
  // MarkTaken pairs two of these lists by position, so both must come out in the same order; the
  // stable sort keeps chests of equal goals in the order of the answer.
  std::ranges::stable_sort(chests, {}, &PublicReward::GoalCount);
  return chests;
}

static std::vector<PrivateReward> ReadRanks(const RewardsByRank& ranks) {
  std::vector<PrivateReward> rewards;
  // A rank that is not a number becomes 0 and so sorts before the real places.
  for (const auto& [rank, reward] : ranks)
    rewards.push_back({engine::ParseInt(rank).value_or(0), ReadGoods(reward.item), reward.rewarded});
  std::ranges::stable_sort(rewards, {}, &PrivateReward::Ranking);
  return rewards;
}

// What the player has taken is told in a list of its own, whose chests have other ids but the same goals.
static void MarkTaken(std::vector<PublicReward>& chests, const ClickBadgeResponse& answer, const std::string& teamId) {
  // Clears what ReadChests took over from the team's list; without an entry for this team nothing
  // counts as taken.
  for (PublicReward& chest : chests) chest.DidClaim = false;
  const auto mine = answer.myrewardInfo.find(teamId);
  if (mine == answer.myrewardInfo.end()) return;
  const std::vector<PublicReward> taken = ReadChests(mine->second);
  // Stops at the shorter list: with goals 10, 50, 100 here and only 10, 50 in the player's, the
  // third chest stays untaken.
  for (std::size_t i = 0; i < std::min(chests.size(), taken.size()); ++i) chests[i].DidClaim = taken[i].DidClaim;
}

static bool HasTakenElsewhere(const ClickBadgeResponse& answer, const std::string& teamId) {
  return std::ranges::any_of(answer.myrewardInfo, [&](const auto& team) {
    return team.first != teamId &&
           std::ranges::any_of(ReadChests(team.second), [](const PublicReward& chest) { return chest.DidClaim; });
  });
}

CorletChestProgress CorletChestProgress::Of(const ClickBadgeResponse& answer, const std::string& eventId,
                                            const std::string& teamId) {
  const ChestTeam& team = answer.team;
  const auto badge = team.metaData.find("badgeIndex");
  CorletChestProgress progress{
      .EventId = eventId,
      .TeamId = team.teamId,
      .TeamName = team.name,
      .BadgeIndex = badge == team.metaData.end() ? 1 : engine::ParseInt(badge->second).value_or(1),
      .TotalPoints = team.point,
      .Tier = team.rewardInfo.empty() ? 0 : engine::ParseInt(team.rewardInfo.begin()->first).value_or(0),
      .PublicRewards = ReadChests(team.rewardInfo),
      .PrivateRewardsInfo = ReadRanks(team.contributionRewardInfo),
      .CanAccessPublicReward = !HasTakenElsewhere(answer, teamId)};
  MarkTaken(progress.PublicRewards, answer, teamId);
  // The list is sorted, so this is the reward of the lowest rank; when it is empty,
  // MyPrivateReward stays unset and nothing is claimable.
  if (const auto mine = ReadRanks(answer.myContributionRewardInfo); !mine.empty()) progress.MyPrivateReward = mine[0];
  for (const EventMember& member : answer.members)
    progress.Members.push_back({member.userId, member.name, member.point, member.pointUpdatedAt});
  return progress;
}

// The pointer leads into Members and holds only while that vector is unchanged.
const TeamChestMember* CorletChestProgress::FindMember(const std::string& userId) const {
  const auto found = std::ranges::find(Members, userId, &TeamChestMember::UserId);
  return found == Members.end() ? nullptr : &*found;
}

// True as well when there are no chests at all.
bool CorletChestProgress::DidAchieveAllTheGoals() const {
  return std::ranges::all_of(PublicRewards, &PublicReward::DidAchieve);
}

bool CorletChestProgress::HasClaimablePublicReward(const std::string& userId) const {
  const TeamChestMember* me = FindMember(userId);
  return me && me->ContributedPointCount > 0 && CanAccessPublicReward &&
         std::ranges::any_of(PublicRewards, &PublicReward::CanClaim);
}
