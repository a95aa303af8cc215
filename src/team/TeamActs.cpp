/*
 * Carries out what the player does on the team screens. An act typically passes IsFirstTap, asks
 * the team service through TeamDBController, lets Told turn the error into a toast, and reports to
 * analytics only after success. Creating and joining also need a name, which HasName asks for if
 * there is none. The acts are coroutines that take their arguments by value, so these last through
 * each wait.
 */
#include "team/TeamActs.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <optional>

#include "account/InputNameQuestion.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/EnumName.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"
#include "platform/CheatWrapper.h"
#include "player/PathProgress.h"
#include "rewards/EarnAndSpend.h"
#include "team/BadWordFilter.h"
#include "team/Messages.h"
#include "team/TeamDBController.h"
#include "time/TimerTypeImpl.h"
#include "ui/covers/LoadingIndicator.h"
#include "ui/screens/BadgeManager.h"
#include "ui/screens/BusyButton.h"
#include "ui/screens/Question.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Items.h"

namespace {

// 240 minutes are four hours.
constexpr int minutesBetweenRequests = 240;

TeamDBController& Teams() { return TeamDBController::Instance(); }

// Turns the spinner while the service is asked.
class Waiting {
 public:
  // The spinner is tied to the object's life, so each co_return in an act also hides it.
  Waiting() { LoadingIndicator::ShowIndicator(); }
  ~Waiting() {
    // An act that is still waiting may be destroyed after the World has gone, and then there is no
    // indicator to reach.
    if (World::Exists()) LoadingIndicator::HideIndicator();
  }
  // A copy would hide the spinner a second time.
  Waiting(const Waiting&) = delete;
};

// A double tap counts once.
bool IsFirstTap(const std::string& act) {
  struct Taps {
    std::map<std::string, double> lastAccepted;
  };
  constexpr double cooldown = 0.5;
  const double now = World::Current().clock.Real();
  // try_emplace leaves an earlier time as it is, and so tells the first tap of this act from later
  // ones.
  const auto [last, isNew] = World::Current().Own<Taps>().lastAccepted.try_emplace(act, now);
  // A refused tap does not renew the time, so steady tapping cannot lock the act. After a tap at
  // 10.0 s, one at 10.3 is refused and one at 10.5 is accepted.
  if (!isNew && now - last->second < cooldown) return false;
  last->second = now;
  return true;
}

// ---- what went wrong ----

struct Sentence {
  DBErrorCode error;
  const char* words;
};
// Errors missing here reach ordinary players without a toast, so one that they should understand
// needs a line of its own.
constexpr Sentence sentences[]{
    {DBErrorCode::TransactionFail, Messages::network_is_unstable},
    {DBErrorCode::NoInternetConnection, Messages::network_is_unstable},
    {DBErrorCode::NotExistTeamID, "This team has been removed."},
    {DBErrorCode::TeamIsFull, "This team is full"},
    {DBErrorCode::LevelIsNotEnough, "Your level is not enough\nfor this team!"},
    {DBErrorCode::KickedMemberID, "This team cannot be joined"},
    {DBErrorCode::AlreadySendHeart, Messages::already_helped},
    {DBErrorCode::AlreadyHasJoinedTeam, "This user already\njoined another team."},
};

// Whether it worked. If not, the player hears why; developers hear of everything.
bool Told(DBErrorCode error) {
  // Success leaves no trace here. Callers use the result as their condition to go on, so a failure
  // has been dealt with once this returns false.
  if (error == DBErrorCode::None) return true;
  TSNLogger::Log(engine::NameOf(error));
  const auto sentence = std::ranges::find(sentences, error, &Sentence::error);
  if (sentence != std::end(sentences))
    MessageSystem::Instance()->ShowMessage(sentence->words);
  else if (CheatWrapper::CanUseCheatFunctions())
    MessageSystem::Instance()->ShowMessage(engine::NameOf(error));
  return false;
}

// ---- reports ----

// "12/340/27/50/open": members, their levels, their helps, and what the team asks of a new one.
std::string Summary(const Team& team) {
  // Levels and helps are summed over the member list, but the number of members is the team's own
  // count. The two can differ when a member has been erased from the list.
  int levels = 0, helps = 0;
  for (const auto& [id, member] : team.Members) {
    levels += member.Level;
    helps += member.HelpCount;
  }
  return fmt::format("{}/{}/{}/{}/{}", team.CurrentMemberCount, levels, helps, team.MinLevel,
                     team.IsClosed ? "closed" : "open");
}

void Report(const char* action, const Team& team) {
  AnalyticsHelper::LogEvent("TeamEvent", action, team.Name + "/" + team.UId, Summary(team), PathProgress::LastLevel(),
                            "", Teams().MyData().Name);
}

// Somebody came or went. The team as it is afterwards, with the levels and helps of the others.
template <class... From>
void ReportMember(const char* action, Team team, const std::string& userId, const From&... from) {
  // The team came by value, so this changes only the copy. CurrentMemberCount stays as it is, and
  // a caller who wants it lower must lower it beforehand.
  team.Members.erase(userId);
  AnalyticsHelper::LogEvent("TeamEvent", action, team.Name, Summary(team), PathProgress::LastLevel(), from...);
}

void ReportOnce(const std::string& key, const std::string& event) {
  // The key in the preferences marks the event as sent, so it is not sent again in later runs
  // either.
  if (engine::Preferences::Has(key)) return;
  engine::Preferences::SetInt(key, 1);
  AnalyticsHelper::LogEvent(event, ANALYTICS_TYPE::APPSFLYER, {{event, "1"}});
}

// The game's own word on it.
bool IsAllowed(bool (Corlet::*before)(std::string&) const) {
  std::string refusal;
  // The call through the member pointer is still virtual, so a game's own Corlet answers if it
  // overrides the question. A refusal without words is silent.
  if ((Teams().GetCorlet().*before)(refusal)) return true;
  if (!refusal.empty()) MessageSystem::Instance()->ShowMessage(refusal);
  return false;
}

Task<bool> HasName() {
  // A player who already has a team user is not asked. Otherwise anything but SUCCESS from the
  // name question ends the act.
  if (Teams().IsMyUserExist()) co_return true;
  co_return co_await Asked(InputNameQuestion{}) == USER_JOIN_STATUS::SUCCESS;
}

}  // namespace

// ---- teams ----

Task<JOIN_TYPE> TeamActs::OpenCard(std::string teamId, TeamInfoPopupOpenSite whereOpen) {
  if (!IsFirstTap("card")) co_return JOIN_TYPE::NONE;
  DBResult<Team> result;
  {
    // The block ends the spinner before the card opens; otherwise it would turn until the player
    // closed the card.
    const Waiting waiting;
    result = co_await Teams().GetTeamInfoAsync(teamId);
  }
  if (!Told(result.error)) co_return JOIN_TYPE::NONE;
  co_return co_await Asked(TeamCardQuestion{.team = result.data, .whereOpen = whereOpen});
}

Task<JOIN_TYPE> TeamActs::Join(Team team, TeamInfoPopupOpenSite whereOpen, Ref<SceneObject> pressed) {
  // The tap is checked first, so a double tap cannot bring up the name question twice.
  if (!IsFirstTap("join") || !co_await HasName()) co_return JOIN_TYPE::NONE;
  // This is looked at after the name question, which can take long and leave the player in another
  // state than before.
  if (Teams().HasTeam()) {
    MessageSystem::Instance()->ShowMessage(Message::LeaveYourTeamFirst);
    co_return JOIN_TYPE::NONE;
  }
  const BusyButton busy(pressed);
  const std::string from = engine::NameOf(whereOpen);
  const DBErrorCode error = (co_await Teams().JoinTeamAsync(team.UId, from)).error;
  // A pending request is an outcome of its own, not a failure, so it is caught before Told would
  // treat it as one.
  if (error == DBErrorCode::PendingJoinRequest) co_return JOIN_TYPE::PENDING;
  if (!Told(error)) co_return JOIN_TYPE::NONE;
  // The team is read after joining, and the player's own id is taken out, so the levels and helps
  // are those of the mates.
  ReportMember("Join", Teams().TeamData(), Teams().MyData().UId, from);
  ReportOnce("FirstJoinAppsFlyerLog", "af_TeamEvent_Join");
  co_return JOIN_TYPE::JOIN;
}

// Shows at most one toast for the form, for the first fault in this order: length, name,
// description. The length counts UTF-16 units, so a character outside the basic plane, such as
// many emoji, counts as two.
bool TeamActs::MayCreate(const Form& form) {
  std::optional<Message> fault;
  if (engine::Utf16Length(form.name) < shortestTeamName)
    fault = Message::TeamNameIsTooShort;
  else if (BadWordFilter::IsContainBadWord(form.name))
    fault = Message::NameIsInvalid;
  else if (BadWordFilter::IsContainBadWord(form.description))
    fault = Message::DescriptionIsInvalid;
  if (fault) MessageSystem::Instance()->ShowMessage(*fault);
  // The Corlet is asked only about a form without faults, so its refusal does not come on top of
  // another toast.
  return !fault && IsAllowed(&Corlet::BeforeCreateMyTeam);
}

// The price is paid once there is a team.
Task<bool> TeamActs::Create(Form form, Ref<SceneObject> pressed, int price) {
  // The form is checked before the name is asked for, so nobody has to enter a name for a team
  // that is then refused.
  if (!IsFirstTap("create") || !MayCreate(form) || !co_await HasName()) co_return false;
  const BusyButton busy(pressed);
  const DBResult<Team> result =
      co_await Teams().CreateMyTeamAsync(form.name, form.description, form.badge, form.minLevel, form.isClosed);
  if (!Told(result.error)) co_return false;
  // A price of 0 or less is not booked as spending at all.
  if (price > 0) Spend(Where::TeamCreate, {{Item::Coins, price}});
  Report("Create", result.data);
  co_return true;
}

Task<bool> TeamActs::Edit(Form form) {
  if (!IsFirstTap("edit")) co_return false;
  const Waiting waiting;
  const auto result = co_await Teams().EditTeamAsync(form.badge, form.description, form.isClosed, form.minLevel);
  if (!Told(result.error)) co_return false;
  // Reports the team as the controller holds it after the edit, not the form.
  Report("Edit", Teams().TeamData());
  co_return true;
}

Task<bool> TeamActs::Leave(Team team) {
  if (!IsFirstTap("leave")) co_return false;
  const Waiting waiting;
  if (!Told((co_await Teams().LeaveTeamAsync()).error)) co_return false;
  // ReportMember only erases from the member list, so the count is lowered here: a team of 12 is
  // reported with 11. The caller's copy of the team is used because the player has already left.
  --team.CurrentMemberCount;
  ReportMember("Leave", team, Teams().MyData().UId);
  co_return true;
}

// ---- members ----

Task<bool> TeamActs::Kick(TeamMember member) {
  if (!IsFirstTap("kick")) co_return false;
  const Waiting waiting;
  if (!Told((co_await Teams().KickMemberAsync(member.UserId, member.UserName)).error)) co_return false;
  // The id is erased from the reported copy, so the kicked member's level and helps are left out
  // even if the controller still lists him.
  ReportMember("Kick", Teams().TeamData(), member.UserId);
  co_return true;
}

Task<bool> TeamActs::Promote(TeamMember member) {
  if (!IsFirstTap("promote")) co_return false;
  const Waiting waiting;
  // Unlike Kick, a change of rank sends no report from here.
  co_return Told((co_await Teams().PromoteMemberAsync(member.UserId)).error);
}

Task<bool> TeamActs::Demote(TeamMember member) {
  if (!IsFirstTap("demote")) co_return false;
  const Waiting waiting;
  co_return Told((co_await Teams().DemoteMemberAsync(member.UserId)).error);
}

Task<bool> TeamActs::Rename(std::string name) {
  if (!IsFirstTap("rename")) co_return false;
  const Waiting waiting;
  const DBErrorCode error = (co_await Teams().ChangeNameAsync(name)).error;
  // Having no team is no obstacle to a new name: this error is passed over without a toast and the
  // name is still stored. Any other error leaves the stored name alone.
  if (error != DBErrorCode::UserNotJoinTeam && !Told(error)) co_return false;
  engine::Preferences::SetText("userName", name);
  co_return true;
}

// ---- the talk ----

Task<bool> TeamActs::Say(std::string words) {
  // No tap check here, so two short lines sent within half a second both go out.
  const DBErrorCode error = (co_await Teams().SendNormalChatMessageAsync(words)).error;
  // TransactionFail is tested first and so skips Told: the caller gets false, but no toast or log
  // comes from here.
  if (error == DBErrorCode::TransactionFail || !Told(error)) co_return false;
  Report("Chat", Teams().TeamData());
  ReportOnce("FirstChatAppsFlyerLog", "af_TeamEvent_Chat");
  co_return true;
}

Task<bool> TeamActs::AskForLives() {
  // The tap check stands before the Corlet's, so a double tap does not show the same refusal
  // twice.
  if (!IsFirstTap("lives") || !IsAllowed(&Corlet::BeforeRequestHeart)) co_return false;
  if (!Told((co_await Teams().RequestHeartAsync()).error)) co_return false;
  Report("ReqHeart", Teams().TeamData());
  // The wait starts only after the request has succeeded; a failed one can be repeated at once,
  // apart from the half second between taps.
  TimerManager::Instance().AddTimer(TimerTypeImpl::TeamRequestHeartCooltime, minutesBetweenRequests);
  BadgeManager::Instance().RemoveBadge(BadgeType::GreenDot, "team/req_heart");
  BadgeManager::Instance().UpdateAllBadges();
  // Sent for each request, while the first join and the first chat go through ReportOnce.
  AnalyticsHelper::LogEvent("af_TeamEvent_HeartReq", ANALYTICS_TYPE::APPSFLYER, {{"af_TeamEvent_HeartReq", "1"}});
  co_return true;
}

Task<bool> TeamActs::Help(ChatMessage request) {
  // The request's id is part of the key, so helping two mates in quick succession works while a
  // double tap on one of them counts once.
  if (!IsFirstTap("help " + request.UId)) co_return false;
  co_return Told((co_await Teams().SendHeartAsync(request)).error);
}

Task<bool> TeamActs::Accept(ChatMessage request) {
  // Accept and Decline share this key, so of two quick taps on both buttons of one request only
  // the first is sent.
  if (!IsFirstTap("answer " + request.UId)) co_return false;
  co_return Told((co_await Teams().AcceptJoinRequestAsync(request)).error);
}

Task<bool> TeamActs::Decline(ChatMessage request) {
  if (!IsFirstTap("answer " + request.UId)) co_return false;
  co_return Told((co_await Teams().DeclineJoinRequestAsync(request)).error);
}
