/*
 * Keeps what is known of the player's team in step with the server. Each arriving frame lets the
 * talk listen and then asks KeepUpToDate whether a look is due; LookAgain waits for its turn, Look
 * asks the server, and Become puts the result in place and tells the talk and the listeners.
 * Wishes for a look are counted in wanted_, and looked_ is the count that the last finished look
 * covered. Looks and changes share one queue of turns.
 */
#include "team/TeamDBController.h"

#include <algorithm>

#include "account/VantorHelper.h"
#include "foundation/PlayerPrefs.h"
#include "net/NetworkChecker.h"

static constexpr double never = 1e9;

// The player's name among the others. It is his without a team, too.
static const StringPlayerPrefs userName{"TSNCorlet_UserName_Key"};

TeamDBController::TeamDBController()
    : corlet_(std::make_unique<Corlet>()), talk_([this](const Heart& heart) { corlet_->AfterReceiveHeart(heart); }) {
  talk_.OnTeamChanged.Add([this] { ++wanted_; });
  talk_.OnLinesChanged.Add([this] { OnMyChatValueChanged.ThrottleInvoke(Chats()); });
  talk_.OnConnected.Add([this] {
    ++wanted_;  // what was said meanwhile nobody repeats
    if (corlet_->EnableHeartSystem()) talk_.AskForHearts();
    OnSocketConnectedAction();
  });
  talk_.OnDisconnected.Add([this] { OnSocketDisconnectedAction(); });
}

// ---- from start to end ----

bool TeamDBController::Initialize(std::unique_ptr<Corlet> corlet) {
  if (isInitialized_) return false;
  isInitialized_ = true;
  corlet_ = std::move(corlet);
  mine_.me.Name = userName.Get();
  GlobalNetworkChecker::SetCheckerWithEngineDefault({5, 2, 600});
  networkListener_ = GlobalNetworkChecker::AddListener([this](bool isReachable) {
    isConnected_ = isReachable;
    OnConnectionChanged.ThrottleInvoke(isReachable);
  });
  frameListener_ = World::Current().arrives.Add([this] {
    talk_.Listen();
    KeepUpToDate();
  });
  ApplicationEventHelper::AddListener(*this);
  return true;
}

void TeamDBController::Clear() {
  if (!isInitialized_) return;
  ApplicationEventHelper::RemoveListener(*this);
  World::Current().arrives.Remove(frameListener_);
  GlobalNetworkChecker::RemoveListener(networkListener_);
  isInitialized_ = isConnected_ = isTeamKnown_ = false;
  // Emptied directly and not through Become, which would store the empty name over the player's
  // own.
  mine_ = {};
  talk_.SpeakAs({}, {});
}

bool TeamDBController::IsTeamDBValid() const { return isConnected_ && isInitialized_ && VantorHelper::IsReady(); }
bool TeamDBController::IsMyUserExist() const { return mine_.me.Name.find_first_not_of(' ') != std::string::npos; }

std::string TeamDBController::TakeLostTeam() {
  // Become stores the team's name and LeaveTeamAsync deletes it, so a name that is left without a
  // team means that others ended the membership. Before a first good look, having no team proves
  // nothing.
  if (!isTeamKnown_ || HasTeam()) return {};
  const std::string name = engine::Preferences::GetText(KeyOfTeam());
  if (!name.empty()) engine::Preferences::Delete(KeyOfTeam());
  return name;
}

bool TeamDBController::IsPendingTeamId(const std::string& teamId) const {
  return std::ranges::count(mine_.pending, teamId) > 0;
}

// ---- how things stand ----

void TeamDBController::Become(MyTeam next) {
  if (next.me.Rank < MemberRank::Member || next.me.TeamId.empty()) {
    next.me.Rank = MemberRank::None;
    next.me.TeamId.clear();
  }
  // Keeps team.UId equal to me.TeamId: with id "b" and the record of "a", what remains is an empty
  // team with id "b".
  if (next.team.UId != next.me.TeamId) next.team = {.UId = next.me.TeamId};
  next.me.Locale = corlet_->CurrentLocale();
  if (next == mine_) return;
  if (next.me.Name != mine_.me.Name) userName.Set(next.me.Name);
  mine_ = std::move(next);
  // The key contains the account's id, so this has to follow the move into mine_.
  if (!mine_.team.Name.empty()) engine::Preferences::SetText(KeyOfTeam(), mine_.team.Name);
  talk_.SpeakAs(mine_.me, mine_.pending);
  OnMyDataValueChanged(mine_.me, mine_.team);
}

// Looks when account and network have come, when somebody wants to know, and again after a while when nobody answered.
void TeamDBController::KeepUpToDate() {
  if (!IsTeamDBValid()) {
    // Makes a look due in the first frame after network and account are back.
    nextLook_ = 0;
    return;
  }
  const bool isOtherAccount = mine_.me.UId != VantorHelper::UserId();
  if (isLooking_ || !(isOtherAccount || wanted_ > looked_ || World::Current().clock.Real() >= nextLook_)) return;
  if (isOtherAccount) {
    isTeamKnown_ = false;
    // What is known is not his, but for the level, which the game told. A name from before the first account stays.
    const User me{
        .Name = mine_.me.UId.empty() ? mine_.me.Name : "", .UId = *VantorHelper::UserId(), .Level = mine_.me.Level};
    Become({.me = me});
  }
  LookAgain().Forget();
}

Task<> TeamDBController::LookAgain() {
  isLooking_ = true;
  const Turn turn = co_await MyTurn();
  // Taken before asking: if wanted_ is 4 here and rises to 5 during the look, looked_ becomes 4
  // and another look follows.
  const int wanted = wanted_;
  hasSeen_ = co_await Look() == DBErrorCode::None;
  looked_ = wanted;
  if (hasSeen_) {
    isTeamKnown_ = true;
    talk_.SayJoinRequests(corlet_->GetJoinRequestSystemMessage(mine_.me.Name));
  }
  const bool isDone = hasSeen_ && !HasUnsentHelps();
  failedLooks_ = isDone ? 0 : failedLooks_ + 1;
  // Failures wait 6, 12, 24, 48 and then 60 seconds, since the count has already risen to 1 at the
  // first. Helps that are still unsent count as a failure, too.
  nextLook_ = isDone ? never : World::Current().clock.Real() + std::min(3 << std::min(failedLooks_, 5), 60);
  isLooking_ = false;
}

Task<bool> TeamDBController::UpdateMyInfoAsync() {
  const int wanted = ++wanted_;
  const auto isLooked = [this, wanted] { return looked_ >= wanted; };
  co_await Unhurried(Until([&] { return isLooked() || !IsTeamDBValid(); }));
  co_return isLooked() && hasSeen_;
}

Task<DBErrorCode> TeamDBController::Look() {
  const auto [error, answer] = co_await Ask(&TeamRequests::readMember, {});
  MyTeam next{.me = mine_.me};
  next.me.Rank = MemberRank::None;
  // No record on the server is a full answer: the player has no team. Rank None makes Become clear
  // the old id.
  if (error == DBErrorCode::NotExistUserID) Become(next);
  if (error != DBErrorCode::None) co_return error == DBErrorCode::NotExistUserID ? DBErrorCode::None : error;

  const TeamMember member = TeamRequests::ToMember(answer.member);
  const bool isMember = member.Rank >= MemberRank::Member;
  // The account may have changed during the wait; an answer about another one must not be taken
  // over.
  if (member.UserId != mine_.me.UId || (isMember && member.TeamId.empty())) co_return DBErrorCode::UnknownError;
  if (!member.UserName.empty()) next.me.Name = member.UserName;
  if (isMember) {  // of others the server keeps no scores
    next.me.Level = member.Level;
    next.me.Crown = member.Crown;
  }
  next.me.HelpCount = HelpsOf(member.TeamId, member.HelpCount);
  next.me.Rank = member.Rank;
  next.me.TeamId = member.TeamId;
  if (!isMember) {
    next.pending = member.PendingTeamList;
    Become(next);
    co_return DBErrorCode::None;
  }
  if (engine::Preferences::Has(KeyOfHelps())) co_await UploadHelps(next.me);
  const DBResult<Team> team = co_await TeamRequests::ReadTeam(member.TeamId);
  // If the team cannot be read, the membership still counts and the old record serves, which
  // Become empties if it is of another team. The error makes the look come again.
  next.team = team.IsSuccess() ? team.data : mine_.team;
  Become(next);
  co_return team.error;
}

Task<DBErrorCode> TeamDBController::LookOrWantTo() {
  const DBErrorCode error = co_await Look();
  if (error != DBErrorCode::None) ++wanted_;
  co_return error;
}

// The queue holds weak pointers, so a turn ends when its holder lets go of the result. Keep it in
// a local variable until the work is done, and do not ask for a second one meanwhile: that would
// wait for the first forever. The front is there to be read because the asker's own entry is
// alive.
Task<TeamDBController::Turn> TeamDBController::MyTurn() {
  const auto turn = std::make_shared<const bool>();
  turns_.push_back(turn);
  const auto isMine = [this, turn] {
    while (turns_.front().expired()) turns_.pop_front();
    return turns_.front().lock() == turn;
  };
  if (!isMine()) co_await Unhurried(Until(isMine));
  co_return turn;
}
