/*
 * Works out figures for the team's events from several sources. The chest shares come from the
 * progress passed in, and the remaining time from CorletChestManager's State against the server's
 * clock. The coroutines ask the servers instead, and their callers get an empty or false result
 * when no answer comes.
 */
#include "spare/team/TeamEventFigures.h"

#include <algorithm>

#include "events/battle/TeamBattleHelper.h"
#include "events/chest/CorletChestManager.h"
#include "spare/team/TeamBattleConnector.h"
#include "time/ServerTime.h"

namespace Server = TeamEventServer;

namespace TeamEventFigures {

// Relies on PublicRewards being in rising order of GoalCount. With goals 10 and 30, the first one
// done and 15 points, the result is (15 - 10) / (30 - 10) = 0.25.
float ShareOfNextChest(const CorletChestProgress& progress, bool PublicReward::* isDone) {
  const std::vector<PublicReward>& chests = progress.PublicRewards;
  if (chests.empty()) return 0;
  const auto next = std::ranges::find(chests, false, isDone);
  // With no chest done, or with all of them done, the way is measured from 0 to the first goal: 35
  // points against a first goal of 10 make 3.5.
  const bool isFirst = next == chests.begin() || next == chests.end();
  const int begin = isFirst ? 0 : (next - 1)->GoalCount, goal = isFirst ? chests[0].GoalCount : next->GoalCount;
  // Two equal goals leave no way between them, so this also keeps the division from meeting a
  // zero.
  return goal == begin ? 1 : static_cast<float>(progress.TotalPoints - begin) / static_cast<float>(goal - begin);
}

// One that has just been filled stays in view until another star comes.
const PublicReward* NextChest(const CorletChestProgress& progress) {
  // The result points into the progress passed in, so it must not outlive that or a change of its
  // PublicRewards.
  const std::vector<PublicReward>& chests = progress.PublicRewards;
  if (chests.empty()) return nullptr;
  // With goals 10 and 30, exactly 10 points still find the first chest although it is achieved,
  // and 11 points find the second.
  const auto next = std::ranges::find_if(
      chests, [&](const PublicReward& chest) { return chest.GoalCount == progress.TotalPoints || !chest.DidAchieve; });
  return next == chests.end() ? &chests.back() : &*next;
}

engine::TimeSpan GetRemainTime() {
  const auto& event = CorletChestManager::Instance().State;
  return event ? event->endTime - ServerTime::Now() : engine::TimeSpan();
}

Task<bool> IsCorletChestTime() {
  const auto ongoing = co_await Server::chest.Ask<GetOngoingResponse>(Server::getOngoing, GetOngoingRequest{});
  const auto& event = ongoing->events.chest;
  const bool isAlive = ongoing && event && event->isAlive;
  // The very moment of the end still counts as running.
  co_return isAlive ? ServerTime::Now() <= event->endTime : false;
}

// An empty list means that the server answered without titles, while nullopt means no reply.
Task<std::optional<std::vector<MemberTitle>>> GetMemberTitles(std::string teamId) {
  const auto reply = co_await TeamBattleServerHelper::Connector().GetMemberTitlesAsync({teamId});
  if (!reply) co_return std::nullopt;
  co_return std::vector<MemberTitle>(reply->titles.begin(), reply->titles.end());
}

// False stands both for a battle with nothing left to take, where no request is sent, and for a
// request without a reply.
Task<bool> ConfirmContributionReward(int myRank) {
  const TeamBattleEventData& battle = TeamBattleHelper::Instance().EventData;
  if (battle.EventState() != TeamBattleEventState::HasUnrewardedEvent) co_return false;
  const GetContributionRewardRequest question{battle.JoinedMyTeamId, battle.EventId, std::to_string(myRank)};
  co_return bool(co_await TeamBattleServerHelper::Connector().GetContributionRewardAsync(question));
}

}  // namespace TeamEventFigures
