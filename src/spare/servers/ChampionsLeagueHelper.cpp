/*
 * Answers questions about the league's seasons and about what the player has already seen. Season
 * facts come from ChampionsLeagueManager, the table before the season; the player's marks are
 * integers in the preferences. ReadyLeagueData refreshes the manager first and then tells the
 * listeners, who read the new state through the functions here.
 */
#include "spare/servers/ChampionsLeagueHelper.h"

#include <cmath>

#include "engine/data/Preferences.h"
#include "engine/net/Http.h"
#include "player/PathProgress.h"
#include "spare/servers/ChampionsLeagueManager.h"
#include "time/ServerTime.h"

using engine::Date;
using engine::Preferences;

static constexpr int eventDays = 14;
static constexpr const char* unlockKey = "CustomUnlockLevel";
static constexpr const char* enteredKey = "DID_ENTER_CROWN_LEAGUE_PAGE";
static constexpr const char* tutorialKey = "DID_SHOW_CROWN_LEAGUE_TUTORIAL";

static ChampionsLeagueManager& League() { return ChampionsLeagueManager::Instance(); }
static Date FirstStart() { return Date(2021, 11, 30, 8); }

// ---- seasons ----

Date ChampionsLeagueHelper::GetCurrentLeagueStartTime() {
  if (const auto table = League().Table()) return Date::FromUnixMilliseconds(table->startTimestamp);
  if (const auto season = League().Season()) return Date::FromUnixMilliseconds(season->startTimestamp);
  return {};
}

Date ChampionsLeagueHelper::GetCurrentLeagueEndTime() {
  if (const auto table = League().Table()) return Date::FromUnixMilliseconds(table->endTimestamp);
  if (const auto season = League().Season()) return Date::FromUnixMilliseconds(season->endTimestamp);
  const Date now = Date::UtcNow();
  // With neither table nor season, the end follows from the fixed rhythm: 30 days after the first
  // start, 30 mod 14 is 2, so the season ends in 12 days.
  return now.AddDays(eventDays - std::fmod((now - FirstStart()).TotalDays(), eventDays));
}

int ChampionsLeagueHelper::OneBasedSeasonIndex() {
  // Counts whole seasons since the first: a start 28 days later gives 28 / 14 + 1 = 3.
  return (GetCurrentLeagueStartTime() - FirstStart()).Days() / eventDays + 1;
}

bool ChampionsLeagueHelper::IsExpireIn30m() {
  // Also true once the end has passed, as the difference is then negative; without network the
  // answer is false.
  return engine::CurrentReachability() != engine::Reachability::None &&
         GetCurrentLeagueEndTime() - ServerTime::Now() < engine::TimeSpan::OfMinutes(30);
}

Event<>& ChampionsLeagueHelper::OnUpdateChampionsLeague() {
  static Event<> updated;
  return updated;
}
Task<> ChampionsLeagueHelper::ReadyLeagueData() {
  co_await League().LoadLeagueInfo();
  if (IsAvailable()) OnUpdateChampionsLeague()();
}

// ---- the player ----

void ChampionsLeagueHelper::SetUnlockLevel(int level) { Preferences::SetInt(unlockKey, level); }
bool ChampionsLeagueHelper::IsAvailable() {
  // A known season is required in either case. The tutorial mark then keeps the league open even
  // if the unlock level is raised later.
  return League().Season() && (PathProgress::LastLevel() >= Preferences::GetInt(unlockKey) || DidShowTutorial());
}

bool ChampionsLeagueHelper::DidShowTutorial() { return Preferences::GetInt(tutorialKey) != 0; }
void ChampionsLeagueHelper::FinishTutorial() { Preferences::SetInt(tutorialKey, 1); }

// Puts the table's season id before the mark, so a new season starts with unset marks and nobody
// has to clear the old ones.
static std::string KeyOfSeason(const char* what) {
  const auto table = League().Table();
  return (table ? table->seasonId : "") + what;
}
bool ChampionsLeagueHelper::DidShowInfoPopupThisSeason() {
  return Preferences::GetInt(KeyOfSeason("_SHOW_INFO_POPUP")) != 0;
}
void ChampionsLeagueHelper::OnShowInfoPopup() { Preferences::SetInt(KeyOfSeason("_SHOW_INFO_POPUP"), 1); }
bool ChampionsLeagueHelper::DidShowLeaderBoardThisSeason() {
  return Preferences::GetInt(KeyOfSeason("_SHOW_LEADER_BOARD")) != 0;
}
void ChampionsLeagueHelper::OnShowLeaderBoard() { Preferences::SetInt(KeyOfSeason("_SHOW_LEADER_BOARD"), 1); }

bool ChampionsLeagueHelper::DidEnterChampionsLeaguePage() { return Preferences::GetInt(enteredKey) != 0; }
void ChampionsLeagueHelper::OnEnterChampionsLeague() { Preferences::SetInt(enteredKey, 1); }

void ChampionsLeagueHelper::OnReset() {
  // The keys depend on the table held now, so this must run before that table is dropped or
  // replaced. The tutorial mark is left alone.
  for (const char* what : {"_SHOW_INFO_POPUP", "_SHOW_LEADER_BOARD"}) Preferences::SetInt(KeyOfSeason(what), 0);
  Preferences::SetInt(enteredKey, 0);
  OnUpdateChampionsLeague()();
}
