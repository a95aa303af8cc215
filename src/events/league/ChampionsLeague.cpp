/*
 * Runs the weekly league on top of Race: who may enter, what opens from a greeting, the sign or
 * elsewhere, and what the lobby shows of it. Much hangs on IsLocked, which compares the levels won
 * with OpenLevel, and on CurrentState. Trophies won are counted in newTrophies_ until Arrive
 * clears them, and the sign shows the earlier place meanwhile. The season kept under invitedToKey
 * stops its invitation from falling due twice and also decides whether Guide answers.
 */
#include "events/league/ChampionsLeague.h"

#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "events/league/ChampionsLeagueLobbyTransitionOverlay.h"
#include "events/league/ChampionsLeagueNoticePopup.h"
#include "events/league/ChampionsLeagueQuestions.h"
#include "events/league/LeagueLevels.h"
#include "events/league/LeagueStart.h"
#include "events/league/PathEnd.h"
#include "events/league/WeeklyService.h"
#include "foundation/Room.h"
#include "outgame/CountdownText.h"
#include "outgame/OpenAndCollect.h"
#include "outgame/OutgameMain.h"
#include "player/PathProgress.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "session/Course.h"
#include "session/LevelWon.h"
#include "ui/widgets/MessageSystem.h"

using engine::Preferences;

static constexpr const char* invitedToKey = "last_cl_league_open_season_id";

// The index counts from 0, so index 2599 means 2600 levels won.
static int LevelsWon() { return PathProgress::LastClearLevelIndex() + 1; }

ChampionsLeague::ChampionsLeague()
    : Race({"ChampionsLeague", "Btn_CL_Banner", "ChampionsLeagueBoardPopup",
            &Data::UserRecord::isChampionsLeagueTutorialComplete},
           std::make_unique<WeeklyService>(), "ChampionsLeague", Claims("championsLeague", Where::ChampionsLeague)) {
  OnLevelWon().Add([this](LevelWon& won) {
    if (!IsHome()) return;
    // Taken only while no trophy is pending, so a second win before Arrive does not overwrite the
    // place kept at the first.
    if (newTrophies_ == 0) placeBefore_ = Place();
    newTrophies_ += PointsFor(won);
  });
}

void ChampionsLeague::RegisterClasses() {
  engine::Register<ChampionsLeagueNoticePopup>("ChampionsLeagueNoticePopup");
  engine::Register<DuvudezozEziredOvurPopup>("DuvudezozEziredOvurPopup");
  engine::Register<ChampionsLeagueLobbyTransitionOverlay>("ChampionsLeagueLobbyTransitionOverlay");
}

namespace rooms {
extern const Room eventsLeague{.player = {StartLeague}};
}

int ChampionsLeague::OpenLevel() {
  // Counts when PathEnd names no level, but the last level is the upper bound: if that is 2400,
  // the league opens at 2400.
  constexpr int usual = 2600;
  return std::min(PathEnd::LeagueOpensAt().value_or(usual), PlannerBuild::LastLevelNumber());
}
bool ChampionsLeague::IsLocked() { return LevelsWon() < OpenLevel(); }

int ChampionsLeague::SeasonNumber() const { return CurrentSeason() ? CurrentSeason()->number : Kept().number; }
int ChampionsLeague::NextStage() const { return LeagueLevels::StageAfter(Score(), SeasonNumber()); }
int ChampionsLeague::PointsFor(const LevelWon& won) const { return won.isLeague ? 1 : 0; }

void ChampionsLeague::OnVisit() {
  Race::OnVisit();
  // Not awaited, so the visit goes on while the answer is fetched.
  PathEnd::Refresh().Forget();
}

// ---- what opens ----

Task<> ChampionsLeague::Open(From from) {
  if (from == From::Greeting) return Invite();
  if (from == From::Sign) return Enter();
  if (IsLocked() || CurrentState() == State::None) return OpenAndCollect(ChampionsLeagueNoticeQuestion{});
  return OpenBoard();
}

Task<> ChampionsLeague::Invite() {
  // Noted before the popup opens, which turns IsGreetingDue false at once; Enter relies on that
  // when it asks again after the board.
  Preferences::SetText(invitedToKey, Season());
  return OpenAndCollect(ChampionsLeagueNoticeQuestion{.type = ChampionsLeagueNoticeQuestion::NoticeType::SeasonStart});
}

Task<> ChampionsLeague::Enter() {
  if (IsLocked())
    co_return MessageSystem::Instance()->ShowMessage(
        fmt::format("Complete Level {}\nto play in\nthe Rorozo Dedavo.", OpenLevel()));
  if (IsGreetingDue()) co_await Invite();  // the lobby may have greeted before the season was known
  if (!co_await HasName()) co_return;
  // Outside the league's course a tap switches over and ends here; inside it, or when the season
  // is over, the board opens instead.
  if (CurrentState() != State::Over && !Course::Current().isLeague)
    co_return OutgameMain::Current()->SwitchToChampionsLeagueMode();
  co_await OpenBoard();
  // While the board was open, the state may have moved on to a new open season, which is then
  // greeted and entered.
  if (!IsGreetingDue()) co_return;
  co_await Invite();  // to the next season, and into it
  OutgameMain::Current()->SwitchToChampionsLeagueMode();
}

// ---- what is seen of it ----

bool ChampionsLeague::HasRow() const {
  return !IsLocked() && (CurrentState() == State::Running || CurrentState() == State::Counting);
}
LiveEvent::Row ChampionsLeague::GetRow() const {
  return {.title = "Rorozo Dedavo", .description = "Climb the table with every level you win!", .countsDown = true};
}

bool ChampionsLeague::HasSign() const {
  constexpr int seenBefore = 20;
  // With OpenLevel at 2600 the sign appears from 2580 won levels on, locked at first; once
  // unlocked it needs a state other than None.
  return LevelsWon() >= OpenLevel() - seenBefore && (IsLocked() || CurrentState() != State::None);
}
LiveEvent::Sign ChampionsLeague::GetSign() const {
  if (IsLocked()) return {.text = fmt::format("Level {}", OpenLevel()), .isLocked = true};
  const std::optional<int> place = newTrophies_ > 0 ? placeBefore_ : Place();
  return {.timeWords = CountdownText::Brief,
          .found = "trophy",
          .place = place ? std::to_string(*place) : "",
          .isFull = CurrentState() == State::Open || CurrentState() == State::Over};
}

// ---- what speaks of it ----

bool ChampionsLeague::IsGreetingDue() const {
  return !IsLocked() && CurrentState() == State::Open && Preferences::GetText(invitedToKey) != Season();
}
// Only whoever was invited knows what it is.
std::optional<std::string> ChampionsLeague::Guide() const {
  const bool isInvited = !Season().empty() && Preferences::GetText(invitedToKey) == Season();
  return isInvited && !IsLocked() && !Course::Current().isLeague ? std::optional<std::string>("") : std::nullopt;
}
