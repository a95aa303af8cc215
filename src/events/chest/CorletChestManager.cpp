/*
 * Follows the team chest event, tells the server of the player's stars and fetches his shares.
 * UpdateCorletChestManagerState lets one Refresh run at a time; that asks for the current event,
 * settles claims left over from other places and derives the state, with RefreshTeam doing the
 * part that needs a team. Won stars go into unsent_ first and are told from there. A claim passes
 * through Collect, which looks at the server's present state before asking, and every Look also
 * settles the claims it finds taken.
 */
#include "events/chest/CorletChestManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "account/VantorHelper.h"
#include "engine/net/Http.h"
#include "events/chest/CorletChestLog.h"
#include "player/PathProgress.h"
#include "rewards/LatePrize.h"
#include "session/LevelWon.h"
#include "team/CustomCorlet.h"
#include "team/TeamDBController.h"
#include "time/ServerTime.h"

using enum CorletChestManagerState;
namespace Server = TeamEventServer;

static const Claims shares("teamChest", Where::TeamChest);

static TeamDBController& Teams() { return TeamDBController::Instance(); }

void CorletChestManager::Start() {
  OnLevelWon().Add([this](LevelWon& won) {
    if (won.NewStars() > 0 && PathProgress::LastLevel() >= CustomCorlet::UnlockLevel)
      UpdateCorletChestPoint(won.NewStars()).Forget();
  });
  VantorHelper::OnAccountChanged().Add([this] {  // the chest last seen here was another player's
    // With both emptied, the next Refresh may fill them from the server's list of unrewarded
    // events.
    for (const StringPlayerPrefs& last : {PreEventID, PreTeamID}) last.Set("");
    managerState = NoEvent;
  });
  UpdateCorletChestManagerState().Forget();
}

bool CorletChestManager::NeedToShowBanner() const {
  return managerState == Stable || managerState == NoTeam || managerState == EndEvent || managerState == EventFinish;
}

// ---- how things stand ----

Task<CorletChestManagerState> CorletChestManager::UpdateCorletChestManagerState() {
  if (isRefreshing_) {
    co_await Unhurried(Until([this] { return !isRefreshing_; }));
    co_return managerState;
  }
  // Nothing waits between the check above and this line, so no second caller can slip in and start
  // another Refresh.
  isRefreshing_ = true;
  managerState = co_await Refresh();
  // Lowered before changed() fires, so that a listener who asks again does not wait for this very
  // run.
  isRefreshing_ = false;
  changed();
  co_return managerState;
}

Task<CorletChestManagerState> CorletChestManager::Refresh() {
  if (engine::CurrentReachability() == engine::Reachability::None) co_return Disconnected;
  if (PathProgress::LastLevel() < CustomCorlet::UnlockLevel) co_return LowLevel;
  if (!co_await VantorHelper::WaitReady()) co_return Disconnected;
  // The outcome matters only further down: having no team is believed only when the team data
  // really came.
  const bool isTeamKnown = co_await Teams().UpdateMyInfoAsync();
  const auto ongoing = co_await Server::chest.Ask<GetOngoingResponse>(Server::getOngoing, GetOngoingRequest{});
  if (!ongoing) co_return UnknownError;
  State = ongoing->events.chest;
  co_await SettleOthers();
  // What this device remembers comes first; the server's list is used only when there is nothing.
  if (PreEventID.Get().empty()) FindLast(ongoing->unrewarded);
  // Read after FindLast, which may just have set it.
  const std::string seen = PreEventID.Get();
  if (State) unsent_.DropOlder(State->startTime);
  // An event once seen goes before the current one. With "A" remembered and "B" running, the state
  // is EventFinish until the remembered id changes.
  if (!seen.empty() && (!State || State->_id != seen)) co_return EventFinish;
  if (!State) co_return NoEvent;
  if (Teams().HasTeam()) co_return co_await RefreshTeam();
  if (!isTeamKnown) co_return UnknownError;
  if (!State->isAlive) co_return NoEvent;
  // Stars won without a team belong to no chest. This is reached only when the lack of a team is
  // certain; a failed request would otherwise cost the player his stars.
  unsent_.DropAll();
  co_return NoTeam;
}

// It may have been played on another device.
void CorletChestManager::FindLast(const Rows<UnrewardedEvent>& waiting) {
  const auto last = std::ranges::find(waiting, "chest", &UnrewardedEvent::eventType);
  if (last == waiting.end()) return;
  PreEventID.Set(last->eventId);
  PreTeamID.Set(last->teamId);
}

Task<CorletChestManagerState> CorletChestManager::RefreshTeam() {
  // Copied because both are needed across the wait.
  const std::string eventId = State->_id, teamId = Teams().TeamData().UId;
  const auto progress = co_await Look(eventId, teamId);
  // Progress keeps its former content when the look brings nothing usable.
  if (!progress || !progress->HasData()) co_return UnknownError;
  Progress = *progress;
  if (!State->isAlive || ServerTime::Now() > State->endTime) co_return NoEvent;
  if (unsent_.Count() > 0) co_await TellStars();
  // Worked out after the stars are told, since they may have opened the last chest. EndEvent needs
  // all goals reached and neither kind of share left to take.
  const bool isDone = Progress.DidAchieveAllTheGoals() && !Progress.HasClaimablePublicReward(Teams().MyData().UId) &&
                      !Progress.HasClaimablePrivateReward();
  co_return isDone ? EndEvent : Stable;
}

// ---- stars ----

// They count also once the chest is open: those who have brought most earn something more.
Task<> CorletChestManager::TellStars() {
  // Copied before the waits: this also runs outside of Refresh, and one going on meanwhile may
  // replace State.
  const std::string eventId = State->_id, teamId = Teams().TeamData().UId;
  const TeamChestMember* me = Progress.FindMember(Teams().MyData().UId);
  // The count that goes along is the one from before these stars, or 0 for a member not yet
  // listed.
  if (!co_await unsent_.Tell(Server::chest, eventId, teamId, me ? me->ContributedPointCount : 0)) co_return;
  // Fetched again so that Progress includes the stars just told. If that fails, the older one
  // stays.
  if (auto progress = co_await Look(eventId, teamId); progress && progress->HasData()) Progress = std::move(*progress);
}

// Kept at once: whatever happens to the program before the server has answered, they are told later.
Task<> CorletChestManager::UpdateCorletChestPoint(int stars) {
  unsent_.Add(stars);
  const bool isIn = State && (managerState == Stable || managerState == EndEvent);
  if (!isIn || ServerTime::Now() > State->endTime || !Teams().IsTeamDBValid() || unsent_.IsInDoubt()) {
    co_await UpdateCorletChestManagerState();  // tells them, or forgets them where there is no chest
    co_return;
  }
  // Has to come before TellStars, which renews Progress: the log adds the stars itself and would
  // count them twice.
  SendCustomCollectLog(Progress, stars);
  co_await TellStars();
  changed();
}

// ---- shares ----

namespace {

// What a claim is called: event, team, and the chest with its level, or the place among those who brought most.
std::string IdOf(const CorletChestProgress& progress, const std::string& what) {
  // Gives "e1|t1|2/c3" for chest c3 of tier 2, or "e1|t1|rank 1". SettleOthers and Forget take
  // these names apart again, so the order and the bars must stay, and neither an event id nor a
  // team id may contain a bar.
  return fmt::format("{}|{}|{}", progress.EventId, progress.TeamId, what);
}
std::string IdOf(const CorletChestProgress& progress, const PublicReward& chest) {
  return IdOf(progress, fmt::format("{}/{}", progress.Tier, chest.DBId));
}
std::string IdOf(const CorletChestProgress& progress, const PrivateReward& reward) {
  return IdOf(progress, fmt::format("rank {}", reward.Ranking));
}

// Compares with names rebuilt from the progress. As event and team are part of them, a claim from
// elsewhere never matches, and all claims can be run through it. False means only that it does not
// show as taken.
bool IsTaken(const CorletChestProgress& progress, const std::string& claim) {
  const auto& mine = progress.MyPrivateReward;
  return (mine && mine->DidClaim && claim == IdOf(progress, *mine)) ||
         std::ranges::any_of(progress.PublicRewards, [&](const PublicReward& chest) {
           return chest.DidClaim && claim == IdOf(progress, chest);
         });
}

// What was asked for and shows as taken was given, though its answer was lost.
void Settle(const CorletChestProgress& progress) {
  ShowLate("Team Chest", shares.Settle([&](const Claim& claim) {
    return Answer{IsTaken(progress, claim.id) ? Said::TakenBefore : Said::Nothing};
  }));
}

// An event that knows no such team, or not the player in it, owes him nothing.
void Forget(const std::string& eventId, const std::string& teamId) {
  // The closing bar keeps team "t1" from matching the claims of team "t12".
  const std::string place = fmt::format("{}|{}|", eventId, teamId);
  shares.Settle([&](const Claim& claim) { return Answer{claim.id.starts_with(place) ? Said::No : Said::Nothing}; });
}

// Has three outcomes: the progress; nothing when there was no answer or the server had trouble;
// and a progress without data after a real refusal, once the claims for that place are dropped.
// The strings come by value because they must outlive the wait.
Task<std::optional<CorletChestProgress>> AskForState(std::string eventId, std::string teamId) {
  const auto reply =
      co_await Server::chest.Ask<ClickBadgeResponse>(Server::clickBadge, TeamInEventRequest{eventId, teamId});
  if (reply) co_return CorletChestProgress::Of(reply.record, eventId, teamId);
  if (!reply.IsRefusal() || reply.reason == Server::serverError) co_return std::nullopt;
  Forget(eventId, teamId);
  co_return CorletChestProgress();
}

template <class Question>
Task<Answer> AskForShare(const char* path, Question question, bool isTaken) {
  if (isTaken) co_return Answer{Said::TakenBefore};
  const auto reply = co_await Server::chest.Ask<TSBSResponse>(path, question);
  if (reply) co_return Answer{Said::Yes};
  // Any reason but its own trouble says that nothing was due.
  co_return Answer{reply.IsRefusal() && reply.reason != Server::serverError ? Said::No : Said::Nothing};
}

// Looks first: what was given to an earlier try would be refused now, and what was paid since may still be on show.
template <class Question>
Task<Answer> Collect(const char* path, Question question, Claim claim) {
  const auto now = co_await AskForState(question.eventId, question.teamId);
  if (!now) co_return Answer{};
  // Judged by the state just fetched, not by the caller's progress, which may be older.
  const bool isTaken = IsTaken(*now, claim.id);
  co_return co_await shares.Collect({claim}, [=] { return AskForShare(path, question, isTaken); });
}

}  // namespace

Task<std::optional<CorletChestProgress>> CorletChestManager::Look(std::string eventId, std::string teamId) {
  const auto progress = co_await AskForState(eventId, teamId);
  if (progress) Settle(*progress);
  co_return progress;
}

// Claims of other events and of former teams stand until somebody looks there.
Task<> CorletChestManager::SettleOthers() {
  // A set, so that several claims of one event and team lead to a single look.
  std::set<std::pair<std::string, std::string>> places;
  for (const Claim& claim : shares.Standing()) {
    // In "e1|t1|rank 1" the bars stand at 2 and 5, so the event is the first 2 characters and the
    // team the 5 - 2 - 1 = 2 characters from position 3.
    const std::size_t event = claim.id.find('|'), team = claim.id.find('|', event + 1);
    places.emplace(claim.id.substr(0, event), claim.id.substr(event + 1, team - event - 1));
  }
  // The present team in the current event is left to RefreshTeam.
  if (State) places.erase({State->_id, Teams().TeamData().UId});
  // Only the settling inside Look counts here; what it returns is not used.
  for (const auto& [event, team] : places) co_await Look(event, team);
}

// The progress is taken by value, so the chest found in it stays valid through the waits. An
// unknown chest id is answered with No, without asking the server.
Task<Answer> CorletChestManager::ClaimPublicReward(CorletChestProgress progress, std::string chestId) {
  const auto chest = std::ranges::find(progress.PublicRewards, chestId, &PublicReward::DBId);
  if (chest == progress.PublicRewards.end()) co_return Answer{Said::No};
  const GetRewardRequest question{progress.EventId, progress.TeamId, progress.Tier, chestId};
  co_return co_await Collect(Server::getReward, question, {IdOf(progress, *chest), chest->Prizes});
}

// The ranking is part of the claim's name as well as of the request, where it travels as text.
Task<Answer> CorletChestManager::ClaimPrivateReward(CorletChestProgress progress) {
  if (!progress.MyPrivateReward) co_return Answer{Said::No};
  const PrivateReward& mine = *progress.MyPrivateReward;
  const GetContributionRewardRequest question{progress.TeamId, progress.EventId, std::to_string(mine.Ranking)};
  co_return co_await Collect(Server::getContributionReward, question, {IdOf(progress, mine), mine.Prizes});
}

Task<bool> CorletChestManager::TeamChestEventComplete(std::string eventId, std::string teamId) {
  // Any claim of this event still standing keeps it open, whichever team it was made with.
  const auto isOfEvent = [&](const Claim& claim) { return claim.id.starts_with(eventId + "|"); };
  if (std::ranges::any_of(shares.Standing(), isOfEvent) || !Claims::IsPaymentKept()) co_return false;
  const CompleteEventRequest question{teamId, eventId};
  co_return bool(co_await Server::chest.Ask<TSBSResponse>(Server::completeEvent, question));
}
