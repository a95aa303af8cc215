/*
 * Runs the team page, which shows one of three views: a notice, the choice of a team, or the
 * player's team. While the page is open one routine keeps the login going and another checks the
 * connection, and RefreshUI derives the view from the current state each time. OnExit stops both
 * routines and hides the views.
 */
#include "team/screens/TeamMainNew.h"

#include <algorithm>

#include "account/NetworkRecoveryHelper.h"
#include "account/VantorHelper.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "player/PathProgress.h"
#include "team/CustomCorlet.h"
#include "team/Messages.h"
#include "team/TeamDBController.h"
#include "team/screens/TeamBench.h"
#include "team/screens/TeamCreatePopup.h"
#include "ui/widgets/MessageSystem.h"
#include "ui/widgets/OthersWords.h"

void TeamMainNew::OnEnter() {
  TeamDBController::Instance().OnMyDataValueChanged.Add(Ref(this), &TeamMainNew::OnChangeMyData);
  login_ = CoLogin();
  following_ = CoFollow();
}

void TeamMainNew::OnExit() {
  following_.Stop();
  login_.Stop();
  TeamDBController::Instance().OnMyDataValueChanged.Remove(Ref(this), &TeamMainNew::OnChangeMyData);
  // With the views hidden, the next visit does not take an old choice view for a team just joined.
  for (const Ref<SceneObject>& view : {notice, beforeJoinUI, afterJoinUI}) view->SetActive(false);
}

// Network and servers come and go while the page is looked at. A phone that wakes is often without network for a
// moment: whoever writes there goes on.
Routine TeamMainNew::CoFollow() {
  constexpr float step = 0.5f, patience = 5;
  // Starts with patience used up, so a page opened offline says so at once. After a connection the
  // count begins at 0 and only the 11th failed check in a row, at 5.5, refreshes the page.
  for (float offline = patience;; co_await Seconds(step)) {
    offline = TeamDBController::Instance().IsConnected() ? 0 : offline + step;
    if (offline == 0 || offline > patience) RefreshUI();
  }
}

// A login that failed is tried again: at once when the network returns, else after growing pauses.
Routine TeamMainNew::CoLogin() {
  constexpr float first = 2, longest = 60;
  const auto isOffline = [] { return !TeamDBController::Instance().IsConnected(); };
  // Without a loss of network the pauses run 2, 4, 8, 16, 32 and then 60 seconds.
  for (float pause = first; !co_await NetworkRecoveryHelper::EnsureVantorReadyAsync();) {
    const bool wasOffline = co_await UntilOrTimeout(isOffline, pause);
    // Losing the network ends the pause early. Its return leads straight to a new try, and the
    // pauses begin again at 2.
    if (wasOffline) co_await Until([&] { return !isOffline(); });
    pause = wasOffline ? first : std::min(pause * 2, longest);
  }
}

// The first obstacle that applies wins, so maintenance is named before the plain lack of a
// connection. Empty words mean the way is free.
TeamMainNew::Obstacle TeamMainNew::FindObstacle() {
  const TeamDBController& teams = TeamDBController::Instance();
  if (PathProgress::LastLevel() < CustomCorlet::UnlockLevel) return {teams.GetCorlet().GetUnlockText(), "lumi_sleep"};
  if (VantorHelper::IsDisconnectedByServiceUnavailable()) return {Messages::GetMaintenanceMessage(), "lumi_offline"};
  if (!teams.IsConnected()) return {"Lumi cannot reach the others.\nIs there a network?", "lumi_offline"};
  if (!teams.IsTeamKnown()) return {"Lumi looks for the others...", "lumi_wave"};
  return {};
}

void TeamMainNew::RefreshUI() {
  const auto [words, lumi] = FindObstacle();
  const bool isFree = words.empty(), hasTeam = TeamDBController::Instance().HasTeam();
  // Must be read before the views are switched below: only whoever was just looking at the choice
  // view has joined now.
  const bool hasJustJoined = beforeJoinUI->IsActiveItself() && isFree && hasTeam;
  notice->SetActive(!isFree);
  beforeJoinUI->SetActive(isFree && !hasTeam);
  afterJoinUI->SetActive(isFree && hasTeam);
  // After the team's view is on, as CoGather goes by which figures are active.
  if (hasJustJoined) bench->CoGather();
  if (isFree) return TellOfLostTeam();
  noticeWords->hasMarkup = true;
  noticeWords->SetText(words);
  noticeLumi->SetSprite(lumi);
}

// Asked at each refresh without an obstacle, about twice a second while connected; mostly the name
// is empty and nothing is said.
void TeamMainNew::TellOfLostTeam() {
  const std::string team = TeamDBController::Instance().TakeLostTeam();
  if (team.empty()) return;
  MessageSystem::Instance()->ShowMessage("You are no longer\nin " + OthersWords(team, teamNameLimit) + ".", 2.5f);
}

void TeamMainNew::OnClickCreateTeam() { Ask(TeamCreateQuestion{}); }
