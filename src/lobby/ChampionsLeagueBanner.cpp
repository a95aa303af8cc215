/*
 * Draws the league's sign in the lobby and decides what a press leads to. From entering the lobby
 * until leaving it, the sign listens to the league's ranking data, and each notice runs Redraw,
 * which sets the locked or open look, the rank and the countdown. The countdown is a routine held
 * in timer_, so Redraw stops the old one before it starts another.
 */
#include "lobby/ChampionsLeagueBanner.h"

#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "engine/draw/Text.h"
#include "outgame/OutgameMain.h"
#include "puzzle/level/Root.h"
#include "ranking/ChampionsLeagueManager.h"
#include "ranking/ChampionsLeagueQuestions.h"
#include "ranking/StarRushQuestions.h"
#include "rewards/LocalTimers.h"
#include "session/Director.h"
#include "ui/widgets/MessageSystem.h"

using State = ChampionsLeagueManager::State;
using engine::Date;

static ChampionsLeagueManager& League() { return ChampionsLeagueManager::Instance(); }
static bool IsLocked() { return Root::Data().LastLevel() < ChampionsLeagueBanner::openLevel; }

void ChampionsLeagueBanner::OnLobbyEnter() {
  League().OnUpdateRankingData.Add(Ref(this), &ChampionsLeagueBanner::Redraw);
  Redraw();
}

void ChampionsLeagueBanner::OnLobbyExit() {
  League().OnUpdateRankingData.Remove(Ref(this), &ChampionsLeagueBanner::Redraw);
  timer_.Stop();
  Object().SetActive(false);
}

void ChampionsLeagueBanner::Redraw() {
  const bool hasSeason = League().state >= State::Joinable && League().season;
  // From 2580 to 2599 levels the locked sign needs no season; from 2600 on there must be a season
  // in a state of Joinable or later.
  const bool isVisible = Root::Data().LastLevel() >= visibleLevel && (IsLocked() || hasSeason);
  Show(IsOffered(ChampionsLeagueBoardQuestion{}.screen, isVisible));
  lockUI->SetActive(IsLocked());
  unlockUI->SetActive(!IsLocked());
  timer_.Stop();
  // Whoever passes this line is visible and not locked, so hasSeason was true and the season read
  // below exists.
  if (!isVisible || IsLocked()) return;
  rankText->SetText(League().rank ? fmt::format("#{}", *League().rank) : "");
  // Once set it stays set, so a later redraw skips the countdown's loop and writes "Finished" at
  // once.
  isFinish_ |= League().state >= State::Finish;
  timer_ = CoUpdateTimer(League().season->end.ToLocal());
}

Routine ChampionsLeagueBanner::CoUpdateTimer(Date end) {
  for (; !isFinish_ && Date::Now() < end; co_await Seconds(1)) {
    const engine::TimeSpan left = end - Date::Now();
    timerText->SetText(left.Text(Utility::TimerManager::GetDefaultTimeFormat(left)));
  }
  isFinish_ = true;
  timerText->SetText("Finished");
}

Routine ChampionsLeagueBanner::CoShowArriveEffect(int) {
  const Ref<SceneObject> self = &Object();
  self->SetScale(1);
  co_await ScaleTo(self, 0.95f, 0.1f).Eased(Ease::Linear).Ended();
  co_await ScaleTo(self, 1, 0.1f).Eased(Ease::OutElastic, {0.1f, 0.15f}).Ended();
}

// Others see the player there, so a name comes first.
void ChampionsLeagueBanner::OnClickBanner() {
  // The first case that fits wins. A missing name is asked for even while the league is locked; a
  // finished season, or a player who is in the league already, gets the board; only what remains
  // switches the lobby.
  if (engine::Preferences::GetText("userName").empty())
    Ask(InputNameQuestion{.mode = "Change"});
  else if (IsLocked())
    MessageSystem::Instance()->ShowMessage(fmt::format("Complete Level {}\nto play in\nthe Rorozo Dedavo.", openLevel));
  else if (League().state >= State::Finish || Director::Instance().IsChampionsLeague)
    Ask(ChampionsLeagueBoardQuestion{}, Ref(this), &ChampionsLeagueBanner::Redraw);
  else
    OutgameMain::Current()->SwitchToChampionsLeagueMode();
}
