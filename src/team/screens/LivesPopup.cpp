/*
 * Lists the letters of PostSystem and lets the player claim their lives one by one. CreateImpl
 * connects the table to the letters, and Refresh sets panels, buttons and rows anew from the
 * current state, on opening and after each claim. A click goes from the row through its callback
 * to OnClickClaim.
 */
#include "team/screens/LivesPopup.h"

#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "engine/draw/Text.h"
#include "lives/HeartSystem.h"
#include "lives/PostSystem.h"
#include "outgame/OutgameTutorialManager.h"
#include "outgame/RewardAnimationV2.h"
#include "player/PathProgress.h"
#include "team/CustomCorlet.h"
#include "team/TeamActs.h"
#include "team/TeamDBController.h"
#include "team/screens/LifeMessageListItem.h"
#include "time/TimerTypeImpl.h"
#include "ui/screens/BadgeManager.h"
#include "ui/widgets/MessageSystem.h"
#include "ui/widgets/TableView.h"

static constexpr const char* guidedKey = "FreeHeartTutorial";

void LivesPopup::CreateImpl() {
  lifeMessageBase->onClickCallback = [this](const LifeMessageListItem& row) { OnClickClaim(row); };
  tableView->ShowRows(
      "LifePopupMessageBase", &lifeMessageBase->Object(), [] { return static_cast<int>(PostSystem::Posts().size()); },
      [this](const Ref<SceneObject>& object, int index) {
        const Ref<LifeMessageListItem> row = object->Get<LifeMessageListItem>();
        // Rows share the callback of the template row, so each click ends in OnClickClaim.
        row->onClickCallback = lifeMessageBase->onClickCallback;
        row->SetData(PostSystem::Posts().at(static_cast<std::size_t>(index)));
      });
}

void LivesPopup::OnOpen(const LivesQuestion&) { Refresh(); }

// Whoever has just joined a team is shown once how to ask it for lives, unless some have come already.
void LivesPopup::OnPostEnter() {
  const bool isFirst = engine::Preferences::GetText(guidedKey).empty();
  // Stored before the other conditions are looked at, so the first opening uses up the only
  // showing, even without a team.
  engine::Preferences::SetText(guidedKey, "AlreadyGet");
  if (!isFirst || !TeamDBController::Instance().HasTeam() || !PostSystem::Posts().empty()) return;
  tutorialPanel->SetActive(true);
  livesPanel->SetActive(false);
  OutgameTutorialManager::SetTutorials({.fingerTarget = goToTeamBtn, .allowButtonNames = {goToTeamBtn->name}});
}

void LivesPopup::Refresh() {
  const std::size_t count = PostSystem::Posts().size();
  const bool hasTeam = TeamDBController::Instance().HasTeam();
  // Without a team, no letters bring the invitation, while 3 letters bring the list and "Total
  // free lives : 3". With a team it is always the list.
  const bool invites = !hasTeam && count == 0;
  tutorialPanel->SetActive(invites);
  livesPanel->SetActive(!invites);
  const bool mayJoin = PathProgress::LastLevel() >= CustomCorlet::UnlockLevel;
  invitation->SetText("Friends in a team\ngive each other lives." +
                      (mayJoin ? "" : fmt::format("\nTeams open after level {}.", CustomCorlet::UnlockLevel)));
  goToTeamBtn->SetActive(mayJoin);
  okButton->SetActive(!mayJoin);
  emptyMessage->SetActive(count == 0);
  inboxLivesCount->Object().SetActive(!hasTeam && !invites);
  inboxLivesCount->SetText("Total free lives : " + std::to_string(count));
  tableView->RefreshAll();
}

// The life is the player's at once; its flight only shows it.
void LivesPopup::OnClickClaim(const LifeMessageListItem& row) {
  if (HeartSystem::IsInfinite() || HeartSystem::IsMax())
    return MessageSystem::Instance()->ShowMessage(Message::LivesAreFull);
  // Takes the icon's position before Refresh fills the rows anew.
  RewardAnimationV2::FlyLife(row.LifeIcon()->WorldPosition()).Forget();
  // Read before GetPost, which may change the number of letters.
  const bool wasFull = PostSystem::Posts().size() == TeamActs::fullInbox;
  PostSystem::GetPost(row.LetterId());
  // The dot appears only if this claim started from a full inbox, the player has a team and the
  // wait between requests is over.
  if (wasFull && TeamDBController::Instance().HasTeam() &&
      !TimerManager::Instance().IsRunning(TimerTypeImpl::TeamRequestHeartCooltime)) {
    BadgeManager::Instance().AddBadge(BadgeType::GreenDot, "team/req_heart");
    BadgeManager::Instance().UpdateAllBadges();
  }
  Refresh();
}
