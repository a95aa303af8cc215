/*
 * Presents the champions league as a live event: its sign, its row, its invitation and what a tap
 * opens. It holds no league data; each answer is worked out from the manager's state and season,
 * the player's last level and the stored preferences. The manager's update event is passed on as
 * this event's own change. Invite stores the season's id, and that one value both ends the
 * greeting and starts the guide.
 */
#include "ranking/ChampionsLeague.h"

#include <fmt/format.h>

#include "account/InputNameQuestion.h"
#include "engine/data/Preferences.h"
#include "net/ServerTime.h"
#include "outgame/OpenAndCollect.h"
#include "outgame/OutgameMain.h"
#include "puzzle/level/Root.h"
#include "ranking/ChampionsLeagueManager.h"
#include "ranking/ChampionsLeagueQuestions.h"
#include "ranking/StarRushQuestions.h"
#include "session/Course.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/widgets/MessageSystem.h"

using State = ChampionsLeagueManager::State;
using engine::Preferences;

// Holds the id of the last season the player was invited to. An id, unlike a flag, needs no reset
// when a new season begins.
static constexpr const char* invitedToKey = "last_cl_league_open_season_id";

static ChampionsLeagueManager& League() { return ChampionsLeagueManager::Instance(); }
static bool IsLocked() { return Root::Data().LastLevel() < ChampionsLeague::openLevel; }

ChampionsLeague::ChampionsLeague()
    : LiveEvent({"ChampionsLeague", "Btn_CL_Banner", ChampionsLeagueBoardQuestion{}.screen,
                 &Data::UserRecord::isChampionsLeagueTutorialComplete}) {
  League().OnUpdateRankingData.Add([this] { changed(); });
}

std::optional<engine::Date> ChampionsLeague::End() const {
  return League().season ? std::optional(League().season->end) : std::nullopt;
}
std::string ChampionsLeague::Season() const { return League().season ? League().season->id : ""; }

// ---- what opens ----

static Task<> Invite() {
  // Stored before the notice opens, so the invitation counts as given however the popup is left. A
  // season must exist; IsGreetingDue checks that.
  Preferences::SetText(invitedToKey, League().season->id);
  return OpenAndCollect(ChampionsLeagueNoticeQuestion{.type = ChampionsLeagueNoticeQuestion::NoticeType::SeasonStart});
}

// Others see the player there, so a name comes first.
static Task<> Enter() {
  // The visit ends with the name question; the player enters the league by another tap.
  if (Preferences::GetText("userName").empty()) co_return co_await OpenAndCollect(InputNameQuestion{.mode = "Change"});
  if (IsLocked())
    MessageSystem::Instance()->ShowMessage(
        fmt::format("Complete Level {}\nto play in\nthe Rorozo Dedavo.", ChampionsLeague::openLevel));
  else if (League().state >= State::Finish || Course::Current().isLeague)
    co_await OpenAndCollect(ChampionsLeagueBoardQuestion{});
  else
    OutgameMain::Current()->SwitchToChampionsLeagueMode();
}

Task<> ChampionsLeague::Open(From from) {
  if (from == From::Greeting) return Invite();
  if (from == From::Sign) return Enter();
  // Joinable, Progress, Finish and OnlyCanShow open the table. Error and None come before them in
  // State and get the notice.
  if (League().state >= State::Joinable) return OpenAndCollect(ChampionsLeagueBoardQuestion{});
  return OpenAndCollect(ChampionsLeagueNoticeQuestion{});
}

// ---- what is seen of it ----

bool ChampionsLeague::HasRow() const { return League().state == State::Progress; }
LiveEvent::Row ChampionsLeague::GetRow() const {
  return {.title = "Rorozo Dedavo", .description = "Climb the table with every level you win!", .countsDown = true};
}

bool ChampionsLeague::HasSign() const {
  const bool hasSeason = League().state >= State::Joinable && League().season;
  // At level 2579 there is no sign, from 2580 to 2599 a locked one even without a season, and from
  // 2600 on only one with a season behind it.
  return Root::Data().LastLevel() >= visibleLevel && (IsLocked() || hasSeason);
}
LiveEvent::Sign ChampionsLeague::GetSign() const {
  if (IsLocked()) return {.text = fmt::format("Level {}", openLevel), .isLocked = true};
  return {.text = League().state >= State::Finish ? "Finished" : "",
          .place = League().rank ? fmt::format("#{}", *League().rank) : ""};
}

// ---- what speaks of it ----

bool ChampionsLeague::IsGreetingDue() const {
  const auto& season = League().season;
  const engine::Date now = ServerTime::Now();
  // Both ends of the season count as inside it. The stored id keeps the greeting to one for each
  // season, and someone who has joined a table gets none.
  return season && !League().hasTable && Root::Data().LastLevel() >= season->enterableLevel && season->start <= now &&
         now <= season->end && Preferences::GetText(invitedToKey) != season->id &&
         SceneUIManager::Instance()->HasScreen(ChampionsLeagueNoticeQuestion{}.screen);
}
// Only whoever was invited knows what it is.
std::optional<std::string> ChampionsLeague::Guide() const {
  // An id left from an earlier season does not match, so the guide waits until Invite has run for
  // this one.
  const bool isInvited = League().season && Preferences::GetText(invitedToKey) == League().season->id;
  return isInvited && !IsLocked() && !Course::Current().isLeague ? std::optional<std::string>("") : std::nullopt;
}
