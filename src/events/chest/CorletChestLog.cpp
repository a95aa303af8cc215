/*
 * Reports joining, collecting and the result of the team chest to the analytics. Joining and
 * collecting go through Send, which puts the same leading fields before their own, while the
 * result has a field order of its own. The progress passed in is only read, and the player is
 * found in it by his user id; when he is missing, a fixed text goes out in place of his figures.
 */
#include "events/chest/CorletChestLog.h"

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "gamelog/MercanStage.h"
#include "team/TeamDBController.h"
#include "time/ServerTime.h"

static const TeamChestMember* Me(const CorletChestProgress& progress) {
  return progress.FindMember(TeamDBController::Instance().MyData().UId);
}
static std::string MyPoints(const CorletChestProgress& progress, int more = 0) {
  const TeamChestMember* me = Me(progress);
  return me ? std::to_string(me->ContributedPointCount + more) : "can't find me";
}

// Whole days since the first Monday, divided by 7 without remainder: days 0 to 6 give 1, day 14
// gives 14 / 7 + 1 = 3.
int GetChestSeasonNumber() {
  return static_cast<int>((ServerTime::Now() - engine::Date(2023, 9, 4)).TotalDays()) / 7 + 1;
}

// The last of the shared fields is 1 when the player may not have the public reward, and 0 when he
// may.
template <class... T>
static void Send(const char* event, const CorletChestProgress& progress, const T&... more) {
  AnalyticsHelper::LogEvent(event, GetChestSeasonNumber(), progress.TeamId, std::to_string(progress.Tier),
                            std::ssize(progress.Members), CommonLog::MercanStage::StageName(),
                            progress.CanAccessPublicReward ? 0 : 1, more...);
}

void SendCustomJoinLog(const CorletChestProgress& progress) { Send("teamdoughnutbox_join", progress); }

// Expects the progress from before these stars were counted: with 10 brought and 3 new ones it
// sends 13, then 10.
void SendCustomCollectLog(const CorletChestProgress& progress, int stars) {
  Send("teamdoughnutbox_collect", progress, MyPoints(progress, stars), MyPoints(progress));
}

// Among those who brought as much, whoever was there first stands first.
static std::string MyRank(const CorletChestProgress& progress) {
  // Sorted in a copy, since the caller's order must stay.
  std::vector<TeamChestMember> members = progress.Members;
  std::ranges::stable_sort(members, [](const TeamChestMember& a, const TeamChestMember& b) {
    return a.ContributedPointCount != b.ContributedPointCount
               ? a.ContributedPointCount > b.ContributedPointCount
               : a.LatestContributedDateTime < b.LatestContributedDateTime;
  });
  const std::string& me = TeamDBController::Instance().MyData().UId;
  const auto found = std::ranges::find(members, me, &TeamChestMember::UserId);
  return found == members.end() ? "can't find me" : std::to_string(found - members.begin() + 1);
}

void SendCustomResultLog(const CorletChestProgress& progress) {
  const auto opened = std::ranges::count_if(progress.PublicRewards, &PublicReward::DidAchieve);
  AnalyticsHelper::LogEvent("teamdoughnutbox_result", progress.TeamId, std::to_string(progress.Tier),
                            std::ssize(progress.Members), std::to_string(opened), MyRank(progress), MyPoints(progress),
                            std::to_string(progress.TotalPoints), GetChestSeasonNumber());
}
