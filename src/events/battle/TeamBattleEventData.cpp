/*
 * Turns the server's answers into the battle's phase and its tables of teams and members.
 * UpdateWithOngoing chooses the battle that counts, and UpdateWithClickBattle fills in the tables
 * for it. The state and the share are worked out from these at each call, so joining is not stored
 * apart: it means that the own team stands in the table.
 */
#include "events/battle/TeamBattleEventData.h"

#include <algorithm>

#include "engine/data/Text.h"
#include "events/team/ReadGoods.h"

void TeamBattleEventData::UpdateWithOngoing(const GetOngoingResponse& answer) {
  const std::string ongoing = answer.events.battle ? answer.events.battle->_id : "";
  const auto waiting = std::ranges::find_if(answer.unrewarded, [&](const UnrewardedEvent& event) {
    // A battle that is still running does not count as waiting, even if it is listed as
    // unrewarded.
    return event.eventType == "battle" && event.eventId != ongoing;
  });
  TeamBattleEventData next;
  if (waiting != answer.unrewarded.end()) {
    // This goes before a running battle, whose info is left out until the waiting one is settled.
    next.current = Current::HasUnrewardedEvent;
    next.EventId = waiting->eventId;
    next.JoinedMyTeamId = waiting->teamId;
  } else if (ongoing.empty()) {
    next.current = Current::NotOpen;
  } else {
    next.current = Current::Open;
    next.EventId = ongoing;
    next.CurrentOngoingEventInfo = answer.events.battle;
  }
  // The last known table stays until there is a newer one.
  if (next.EventId == EventId && next.current == current) {
    // The team id is kept along with the table it belongs to, or MyTeamInfo could miss its row.
    // When the same battle goes from Open to HasUnrewardedEvent, the phase differs, nothing is
    // carried over and the table must be asked for anew.
    next.JoinedMyTeamId = JoinedMyTeamId;
    next.JoinedTeams = std::move(JoinedTeams);
    next.MyTeamMembers = std::move(MyTeamMembers);
    next.isShareTaken = isShareTaken;
  }
  *this = std::move(next);
}

static Goods RewardAt(int rank, const RewardsByRank& rewards) {
  // The keys are ranks as text, so rank 2 looks for "2"; a rank without an entry brings empty
  // goods.
  const auto found = rewards.find(std::to_string(rank));
  return found == rewards.end() ? Goods() : ReadGoods(found->second.item);
}

// A number, or a text that holds one.
static int BadgeIn(const std::map<std::string, engine::Json>& metaData) {
  const auto badge = metaData.find("badgeIndex");
  if (badge == metaData.end()) return 1;
  return engine::ParseInt(badge->second.IsText() ? badge->second.AsText() : badge->second.Text()).value_or(1);
}

void TeamBattleEventData::UpdateWithClickBattle(const ClickBattleResponse& answer, const std::string& teamId) {
  JoinedMyTeamId = teamId;
  // Only ever set here, so a refusal noted earlier survives an answer that shows the share as not
  // rewarded.
  if (answer.myRewardInfo && answer.myRewardInfo->rewarded) isShareTaken = true;
  JoinedTeams.clear();
  for (const BattleTeam& team : answer.battle.teams) {
    // The rank is the place in the answer, counted from 1, so it relies on the server's order, and
    // equal points still get different ranks.
    const int rank = static_cast<int>(JoinedTeams.size()) + 1;
    JoinedTeams.push_back({.id = team.teamId,
                           .name = team.name,
                           .point = team.point,
                           .rank = rank,
                           .badgeIndex = BadgeIn(team.metaData),
                           .reward = RewardAt(rank, answer.battle.rewardInfo)});
  }
  MyTeamMembers.clear();
  for (const EventMember& member : answer.myTeam.members) {
    const int rank = static_cast<int>(MyTeamMembers.size()) + 1;
    MyTeamMembers.push_back({.id = member.userId,
                             .name = member.name,
                             .point = member.point,
                             .rank = rank,
                             .canParticipate = member.eventStatus,
                             .reward = RewardAt(rank, answer.myTeam.contributionRewardInfo)});
  }
}

// The pointer leads into the vector and is invalid after the next update of the tables, so it must
// not be kept across one.
static const BattlePlace* Find(const std::vector<BattlePlace>& places, const std::string& id) {
  const auto found = std::ranges::find(places, id, &BattlePlace::id);
  return found == places.end() ? nullptr : &*found;
}
const BattlePlace* TeamBattleEventData::MyTeamInfo() const { return Find(JoinedTeams, JoinedMyTeamId); }
const BattlePlace* TeamBattleEventData::FindMember(const std::string& userId) const {
  return Find(MyTeamMembers, userId);
}

TeamBattleEventState TeamBattleEventData::EventState() const {
  switch (current) {
    case Current::HasUnrewardedEvent: return TeamBattleEventState::HasUnrewardedEvent;
    case Current::NotOpen: return TeamBattleEventState::NotOpen;
    case Current::Open:
      return MyTeamInfo() ? TeamBattleEventState::OpenAndJoined : TeamBattleEventState::OpenButNotJoined;
    default: return TeamBattleEventState::Unknown;
  }
}

// Rounded down from a single-precision product, as the server does.
int TeamBattleEventData::Share() const {
  const BattlePlace* team = MyTeamInfo();
  if (!team || team->reward.empty() || MyTeamMembers.empty()) return 0;
  // Only the first item of the reward is shared, among all listed members, even those who cannot
  // take part: 1000 for 30 gives 33. A plain integer division could differ by one where the
  // product falls just below a whole number.
  return static_cast<int>(static_cast<float>(team->reward[0].second) *
                          (1.0f / static_cast<float>(MyTeamMembers.size())));
}

bool TeamBattleEventData::HasShare(const std::string& userId) const {
  const BattlePlace* member = FindMember(userId);
  // A reward too small for the team rounds down to 0 and counts as no share.
  return current == Current::HasUnrewardedEvent && !isShareTaken && member && member->canParticipate && Share() > 0;
}
