#include "events/battle/TeamBattleHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"
#include "engine/net/Http.h"
#include "player/PathProgress.h"
#include "rewards/LatePrize.h"
#include "session/LevelWon.h"
#include "team/CustomCorlet.h"
#include "team/TeamDBController.h"
#include "time/ServerTime.h"
#include "wallet/Items.h"

using enum TeamBattleEventState;
namespace Server = TeamEventServer;

static const Claims shares("teamBattle", Where::TeamBattle);
static constexpr const char* banned = "BannedUser";

static TeamDBController& Teams() { return TeamDBController::Instance(); }
static std::string Me() { return VantorHelper::UserId().value_or(""); }

void TeamBattleHelper::Start() {
  cache_.Start();
  const auto isOpen = [] { return PathProgress::LastLevel() >= CustomCorlet::UnlockLevel; };
  OnLevelWon().Add([this, isOpen](LevelWon& won) {
    if (won.NewStars() > 0 && isOpen()) AddPointAsync(won.NewStars()).Forget();
  });
  Teams().OnLeavingTeam.Add([this] { MakeUserBannedAsync().Forget(); });
  VantorHelper::OnAccountChanged().Add([this] {
    if (IsBanned()) engine::Preferences::Delete(EventData.EventId);  // only the other has left his team
    EventData = {};
  });
  if (isOpen()) UpdateAsync().Forget();
}

// ---- how things stand ----

Task<bool> TeamBattleHelper::UpdateAsync() {
  if (isRefreshing_) {
    co_await Unhurried(Until([this] { return !isRefreshing_; }));
    co_return EventData.EventState() != Unknown;
  }
  isRefreshing_ = true;
  const bool isKnown = co_await Refresh();
  isRefreshing_ = false;
  changed();
  co_return isKnown;
}

// A battle that was closed just now may still be listed.
Task<bool> TeamBattleHelper::Refresh(std::string closed) {
  if (engine::CurrentReachability() == engine::Reachability::None || !co_await VantorHelper::WaitReady())
    co_return false;
  const bool isTeamKnown = co_await Teams().UpdateMyInfoAsync();
  const auto ongoing = co_await Server::battle.Ask<GetOngoingResponse>(Server::getOngoing, GetOngoingRequest{});
  if (!ongoing) co_return false;
  cache_.last.OngoingResponse = ongoing.record;
  EventData.UpdateWithOngoing(ongoing.record);
  if (const auto& running = ongoing->events.battle) unsent_.DropOlder(running->startTime);
  co_await SettleOthers();
  const bool isOver = EventData.EventState() == HasUnrewardedEvent;
  const std::string teamId = isOver ? EventData.JoinedMyTeamId : Teams().TeamData().UId;
  if (EventData.EventId.empty() || teamId.empty()) {
    if (!isTeamKnown) co_return false;  // he may have a team
    unsent_.DropAll();
    EventData.JoinedTeams.clear();  // he is no longer in the one that took part
    co_return true;
  }
  if (!co_await Look(EventData.EventId, teamId)) co_return false;
  if (EventData.EventState() == OpenButNotJoined) unsent_.DropAll();  // they count for nobody
  if (EventData.EventState() == OpenAndJoined && unsent_.Count() > 0) co_await TellStars();
  // One that has nothing more for the player, or no longer knows him, would keep him out of all later ones.
  const bool isDone = EventData.isShareTaken || !EventData.FindMember(Me());
  if (!isOver || !isDone || EventData.EventId == closed || !co_await Complete()) co_return true;
  co_return co_await Refresh(EventData.EventId);
}

static std::string ClaimId(const TeamBattleEventData& battle) { return battle.EventId + "|" + battle.JoinedMyTeamId; }

static bool Stands(const std::string& claim) { return std::ranges::count(shares.Standing(), claim, &Claim::id) > 0; }

// What was asked for and shows as taken was given, though its answer was lost. Where nothing is due, none will come.
static void Settle(const TeamBattleEventData& battle) {
  ShowLate("Team Battle", shares.Settle([&](const Claim& claim) {
    if (claim.id != ClaimId(battle) || battle.HasShare(Me())) return Answer{};
    return Answer{battle.isShareTaken ? Said::TakenBefore : Said::No};
  }));
}

// Without a table when the battle does not know the team.
static Task<std::optional<ClickBattleResponse>> AskForTable(std::string eventId, std::string teamId) {
  const auto reply =
      co_await Server::battle.Ask<ClickBattleResponse>(Server::clickBattle, TeamInEventRequest{eventId, teamId});
  const bool isForgotten = reply.IsRefusal() && reply.reason == Server::noSuchTeam;
  co_return reply || isForgotten ? std::optional(reply.record) : std::nullopt;
}

Task<bool> TeamBattleHelper::Look(std::string eventId, std::string teamId) {
  const auto table = co_await AskForTable(eventId, teamId);
  if (!table) co_return false;
  cache_.last.ClickBattleResponse = *table;
  EventData.UpdateWithClickBattle(*table, teamId);
  Settle(EventData);
  co_return true;
}

// Another device may have closed the battle from which a share was asked for.
Task<> TeamBattleHelper::SettleOthers() {
  for (const Claim& claim : shares.Standing()) {
    const std::size_t bar = claim.id.find('|');
    TeamBattleEventData other{.current = TeamBattleEventData::Current::HasUnrewardedEvent,
                              .EventId = claim.id.substr(0, bar)};
    if (other.EventId == EventData.EventId) continue;
    const std::string teamId = claim.id.substr(bar + 1);
    const auto table = co_await AskForTable(other.EventId, teamId);
    if (!table) continue;
    other.UpdateWithClickBattle(*table, teamId);
    Settle(other);
  }
}

// ---- stars ----

// A team belongs to the group of the thresholds that it has reached: "2-1".
static std::string TierOf(const EventTiers& tiers, const Team& team) {
  const auto reached = [](const std::map<std::string, int>& thresholds, int sum) {
    return std::ranges::count_if(thresholds, [sum](const auto& threshold) { return threshold.second <= sum; });
  };
  int levels = 0;
  for (const auto& [id, member] : team.Members) levels += member.Level;
  return fmt::format("{}-{}", reached(tiers.level, levels),
                     reached(tiers.memberCount, static_cast<int>(team.Members.size())));
}

Task<std::optional<bool>> TeamBattleHelper::JoinEventAsync() {
  if (EventData.EventState() != OpenButNotJoined || !Teams().HasTeam()) co_return false;
  if (Teams().TeamData().Members.empty()) co_return std::nullopt;  // a guess would hold until the battle's end
  const EventsJoinRequest question{Teams().TeamData().UId, EventData.EventId,
                                   TierOf(EventData.CurrentOngoingEventInfo->tierInfo, Teams().TeamData())};
  const auto reply = co_await Server::battle.Ask<TSBSResponse>(Server::join, question);
  if (reply.IsSilence() || !co_await UpdateAsync()) co_return std::nullopt;
  co_return EventData.EventState() == OpenAndJoined;
}

Task<> TeamBattleHelper::TellStars() {
  const std::string eventId = EventData.EventId, teamId = EventData.JoinedMyTeamId;
  const BattlePlace* me = EventData.FindMember(Me());
  if (co_await unsent_.Tell(Server::battle, eventId, teamId, me ? me->point : 0)) co_await Look(eventId, teamId);
}

// While the last battle's share waits, they wait as well.
Task<> TeamBattleHelper::AddPointAsync(int stars) {
  unsent_.Add(stars);
  const bool isIn =
      EventData.EventState() == OpenAndJoined && ServerTime::Now() < EventData.CurrentOngoingEventInfo->endTime;
  if (!isIn || unsent_.IsInDoubt()) {
    co_await UpdateAsync();  // tells them, or forgets those that count for nobody
    co_return;
  }
  co_await TellStars();
  changed();
}

// ---- once it is over ----

// Whoever has asked in vain looks first: what was given then would be refused now.
static Task<Answer> AskForShare(GetBattleRewardRequest question, bool isAskedBefore) {
  if (isAskedBefore) {
    const auto table = co_await AskForTable(question.eventId, question.teamId);
    if (!table) co_return Answer{};
    if (table->myRewardInfo && table->myRewardInfo->rewarded) co_return Answer{Said::TakenBefore};
  }
  const auto reply = co_await Server::battle.Ask<TSBSResponse>(Server::getReward, question);
  if (reply) co_return Answer{Said::Yes};
  co_return Answer{reply.IsRefusal() && reply.reason != Server::serverError ? Said::No : Said::Nothing};
}

// Its coins are those for the members that were counted at the first try.
Task<Answer> TeamBattleHelper::ConfirmTeamRewardAsync() {
  if (EventData.JoinedTeams.empty()) co_return Answer{};  // nobody has told yet
  if (!EventData.HasShare(Me())) co_return Answer{Said::No};
  const int share = EventData.Share();
  const std::string id = ClaimId(EventData);
  const GetBattleRewardRequest question{EventData.JoinedMyTeamId, EventData.EventId,
                                        fmt::format("{}:{}", EventData.MyTeamInfo()->reward[0].first, share)};
  const bool isAskedBefore = Stands(id);
  const Answer answer =
      co_await shares.Collect({{id, {{Item::Coins, share}}}}, [=] { return AskForShare(question, isAskedBefore); });
  if (answer.said != Said::Nothing && id == ClaimId(EventData)) EventData.isShareTaken = true;
  co_return answer;
}

Task<bool> TeamBattleHelper::Complete() {
  if (Stands(ClaimId(EventData)) || !Claims::IsPaymentKept()) co_return false;
  const CompleteBattleRequest question{EventData.JoinedMyTeamId, EventData.EventId, Me()};
  co_return bool(co_await Server::battle.Ask<TSBSResponse>(Server::completeEvent, question));
}

Task<bool> TeamBattleHelper::CompleteEventAsync() {
  if (EventData.EventState() != HasUnrewardedEvent || !co_await Complete()) co_return false;
  co_return co_await UpdateAsync();
}

// ---- for whoever leaves his team ----

// Ids come from the server: nothing else of the player's may stand under this one.
Task<bool> TeamBattleHelper::MakeUserBannedAsync() {
  if (EventData.EventState() != OpenAndJoined) co_return false;
  const std::string eventId = EventData.EventId;
  const CompleteBattleRequest question{EventData.JoinedMyTeamId, eventId, Me()};
  if (!co_await Server::battle.Ask<TSBSResponse>(Server::completeEvent, question)) co_return false;
  if (!engine::Preferences::Has(eventId)) engine::Preferences::SetText(eventId, banned);
  co_await UpdateAsync();
  co_return true;
}

bool TeamBattleHelper::IsBanned() const {
  return !EventData.EventId.empty() && engine::Preferences::GetText(EventData.EventId) == banned;
}
