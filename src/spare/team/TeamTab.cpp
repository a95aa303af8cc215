/*
 * Switches between the states of the team tab: locked, without connection, without a team, and in
 * a team. Enabled listens to TeamDBController and Disabled stops that, and each change reported or
 * tab clicked ends in Refresh.
 */
#include "spare/team/TeamTab.h"

#include "account/VantorHelper.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "team/TeamActs.h"
#include "team/TeamDBController.h"
#include "team/screens/TeamForm.h"

static TeamDBController& Teams() { return TeamDBController::Instance(); }

void TeamTab::Enabled() {
  Teams().OnConnectionChanged.Add(Ref(this), &TeamTab::OnChangeDBConnection);
  Teams().OnMyDataValueChanged.Add(Ref(this), &TeamTab::OnChangeMyData);
  for (const Ref<engine::Text>& text : {unLockText, createText}) text->hasMarkup = true;
  unLockText->SetText(Teams().GetCorlet().GetUnlockText());
  createText->SetText(Teams().GetCorlet().GetTeamCreatePriceText());
  // Also makes the first Refresh, so that the areas are right before any event comes.
  OnClickTab(Join);
}

void TeamTab::Disabled() {
  Teams().OnConnectionChanged.Remove(Ref(this), &TeamTab::OnChangeDBConnection);
  Teams().OnMyDataValueChanged.Remove(Ref(this), &TeamTab::OnChangeMyData);
}

void TeamTab::OnClickTab(int tab) {
  current_ = tab;
  Refresh();
}

void TeamTab::Refresh() {
  const bool isOpen = Teams().IsOpen();
  // Being there implies being open, so exactly one of the four areas below is active.
  const bool isThere = isOpen && Teams().IsConnected() && !VantorHelper::IsDisconnectedByServiceUnavailable();
  lockUI->SetActive(!isOpen);
  noConnection->SetActive(isOpen && !isThere);
  soloArea->SetActive(isThere && !Teams().HasTeam());
  groupArea->SetActive(isThere && Teams().HasTeam());
  for (int i = 0; i < std::ssize(tabs); ++i) {
    const auto place = static_cast<std::size_t>(i);
    tabs[place]->SetSprite(i == current_ ? "corlet_top_title_bg" : "team_top_title_bg_dimd");
    // The views are found by the place of their tab, so there must be at least as many views as
    // tabs.
    views[place]->SetActive(i == current_);
  }
}

// Nothing waits for the outcome here; the areas change when the controller reports new data.
void TeamTab::OnClickCreate() { TeamActs::Create(form->Read(), createButton, 0).Forget(); }
