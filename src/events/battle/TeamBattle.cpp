/*
 * Shows the team battle as a row and a sign among the live events and decides what a tap on it
 * opens. What is shown is worked out at each call from the helper's EventData, and the helper's
 * changed signal is passed on as this event's own. Ask refreshes that data and records in isHeard_
 * whether it worked; Show then goes by isHeard_, the state and the player's team to join, give a
 * message, or open the battle or the guide.
 */
#include "events/battle/TeamBattle.h"

#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "events/battle/TeamBattleHelper.h"
#include "events/battle/TeamBattlePopup.h"
#include "events/team/TeamEventGuideQuestion.h"
#include "foundation/Room.h"
#include "outgame/CountdownText.h"
#include "outgame/OpenAndCollect.h"
#include "ranking/LeaderboardTab.h"
#include "ranking/RankedList.h"
#include "team/TeamDBController.h"
#include "time/ServerTime.h"
#include "ui/widgets/Bubble.h"
#include "ui/widgets/MessageSystem.h"

using enum TeamBattleEventState;

static TeamBattleHelper& Helper() { return TeamBattleHelper::Instance(); }
static TeamBattleEventState State() { return Helper().EventData.EventState(); }

TeamBattle::TeamBattle() : TeamEvent({"TeamRush", "Btn_TeamRushBanner", TeamBattleQuestion{}.screen}) {
  Helper().changed.Add([this] { changed(); });
}

void TeamBattle::RegisterClasses() { engine::Register<TeamBattlePopup>("TeamBattlePopup"); }

namespace rooms {
extern const Room eventsBattle{.player = {[] { TeamBattleHelper::Instance().Start(); }}};
}  // namespace rooms

// ---- what is seen of it ----

static const std::optional<OngoingEvent>& Running() { return Helper().EventData.CurrentOngoingEventInfo; }

// A team that does not take part has nothing to do with the battle's end.
std::optional<engine::Date> TeamBattle::End() const {
  // While the share of a finished battle waits, no running battle is kept in the data, so there is
  // no end to give either.
  if (!Running()) return std::nullopt;
  return State() == OpenButNotJoined ? Running()->JoinableUntil() : Running()->endTime;
}
// Running() can be dereferenced because the data becomes Open only together with the battle's
// info; the state must therefore be tested first.
static bool IsMissed() { return State() == OpenButNotJoined && ServerTime::Now() >= Running()->JoinableUntil(); }
std::string TeamBattle::Season() const { return "TeamRush_" + (Running() ? Running()->endTime.Text() : ""); }

// Stricter than the sign: a finished battle and one that can no longer be joined keep their sign
// but lose the row.
bool TeamBattle::HasRow() const { return HasSign() && State() != HasUnrewardedEvent && !IsMissed(); }
LiveEvent::Row TeamBattle::GetRow() const {
  return {.title = "Team Battle", .description = "Win levels and lead your team to victory!"};
}

// Whoever has left his team in mid-battle waits for the next one.
bool TeamBattle::HasSign() const {
  return IsOpen() && State() != Unknown && State() != NotOpen && !Helper().IsBanned();
}
LiveEvent::Sign TeamBattle::GetSign() const {
  const BattlePlace* mine = Helper().EventData.MyTeamInfo();
  const bool isOver = State() == HasUnrewardedEvent;
  // Holds only while a tap can still bring the team in: it has not joined, the time for joining
  // has not passed, and there is a team.
  const bool waitsForTeam = State() == OpenButNotJoined && !IsMissed() && TeamDBController::Instance().HasTeam();
  return {.text = IsWaiting()  ? "..."
                  : isOver     ? "Finished!"
                  : IsMissed() ? "Soon"
                               : "",
          .timeWords = CountdownText::Days,
          .place = mine && mine->rank > 0 ? std::to_string(mine->rank) : "",
          .isFull = isOver || waitsForTeam};
}

// ---- how it stands ----

Task<> TeamBattle::Ask() { isHeard_ = co_await Helper().UpdateAsync(); }

static void Say(const std::string& words) { MessageSystem::Instance()->ShowMessage(words); }

// The first tap of a member lets his team take part. Without an answer the last known table stands.
Task<> TeamBattle::Show() {
  const bool hasTeam = TeamDBController::Instance().HasTeam();
  // Only a join without a clear outcome, which gives nullopt, clears isHeard_; a plain false still
  // counts as heard and leads to the message about the next battle.
  if (isHeard_ && State() == OpenButNotJoined && hasTeam) isHeard_ = (co_await Helper().JoinEventAsync()).has_value();
  if (!isHeard_) Say(IsOffline() ? "No Internet Connection!" : "Unknown Error occurred!");
  // Read after the join, which may have moved the state to OpenAndJoined.
  const bool isInBattle = State() == OpenAndJoined || State() == HasUnrewardedEvent;
  if (isInBattle && !Helper().EventData.JoinedTeams.empty()) co_return co_await OpenAndCollect(TeamBattleQuestion{});
  if (!isHeard_) co_return;
  if (hasTeam) co_return Say("The next battle comes soon!");
  co_await Asked(TeamEventGuideQuestion{.screen = "TeamBattleTutorialPopup"});
}
