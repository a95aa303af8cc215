/*
 * Shows a team's card with its sorted members and offers what the player may do with it.
 * OnWillEnter sets up the table and the buttons, then SetTeamInfo fills the card, and runs again
 * after an edit or a leader's act to show the team from TeamDBController. A tap on a row opens the
 * leader's menu for a while; its buttons lead through CoManage, which asks the player, acts and
 * refreshes.
 */
#include "spare/team/TeamInfoPopup.h"

#include <fmt/format.h>

#include <algorithm>
#include <tuple>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "team/TeamActs.h"
#include "team/TeamDBController.h"
#include "team/screens/TeamLooks.h"
#include "team/screens/TeamMemberListItemNew.h"
#include "team/screens/TeamMemberMenu.h"
#include "ui/widgets/OthersWords.h"
#include "ui/widgets/TableView.h"
#include "wallet/AmountText.h"

static TeamDBController& Teams() { return TeamDBController::Instance(); }

// A question that is closed without an answer is not agreed to.
static Task<bool> IsAnswered(TwoButtonPopup::Param question, bool wanted) {
  const UIParameter answer = co_await PopupUtility::ShowAsync("TwoButtonPopup", question);
  const bool* given = std::any_cast<bool>(&answer);
  // The popup gives false for its first button and true for its second, so the caller says which
  // of them means consent.
  co_return given ? *given == wanted : false;
}

void TeamInfoPopup::OnWillEnter(const UIParameter& param) {
  BasePopupHandler::OnWillEnter(param);
  const auto& [team, whereOpen] = std::any_cast<const Param&>(param);
  whereOpen_ = whereOpen;
  // The table gets functions instead of rows. They read members_ whenever they are called, so
  // SetTeamInfo can replace the list and merely refresh.
  tableView->ShowRows(
      "TeamMemberListItemNew", &pattern->Object(), [this] { return static_cast<int>(members_.size()); },
      [this](const Ref<SceneObject>& object, int index) {
        const TeamMember& member = members_.at(static_cast<std::size_t>(index));
        const Ref<TeamMemberListItemNew> row = object->Get<TeamMemberListItemNew>();
        row->SetData(index, member);
        // The member is captured as a copy, because SetTeamInfo rebuilds members_ and a reference
        // into it would dangle.
        row->onClick = [this, object, member] {
          // Stops the countdown of an earlier menu, which would otherwise close the new one too
          // soon.
          menu_.Stop();
          if (teamInfo_.UId == Teams().MyData().TeamId) menu_ = CoOfferMenu(object, member);
        };
      });
  const bool isMember = team.UId == Teams().MyData().TeamId, isPending = Teams().IsPendingTeamId(team.UId);
  memberBtnGroup->SetActive(isMember);
  // Outsiders see their buttons only while teams are open to the player; the join and pending
  // buttons exclude one another.
  notMemberBtnGroup->SetActive(!isMember && Teams().IsOpen());
  joinBtn->SetActive(!isPending);
  pendingBtn->SetActive(isPending);
  SetTeamInfo(team);
}

void TeamInfoPopup::SetTeamInfo(const Team& team) {
  teamInfo_ = team;
  // The list and the sum of levels are built afresh, since this runs more than once in the popup's
  // life.
  members_.clear();
  int levels = 0;
  for (const auto& [id, member] : team.Members) {
    members_.push_back(member);
    levels += member.Level;
  }
  // Highest level first, and among equal levels the one with more help: level 10 with 3 helps
  // stands before level 10 with 1, and both before level 9 with 50.
  std::ranges::sort(members_, std::greater(),
                    [](const TeamMember& one) { return std::tuple(one.Level, one.HelpCount); });
  const User& me = Teams().MyData();
  // Compares by the order of MemberRank, so every rank from CoLeader upwards may edit, but only in
  // the player's own team.
  editBtn->SetActive(team.UId == me.TeamId && me.Rank >= MemberRank::CoLeader);
  badge->SetSprite(BadgeSprite(team.BadgeIndex));
  teamName->SetText(OthersWords(team.Name, teamNameLimit));
  description->SetText(OthersWords(team.Description, teamDescriptionLimit));
  memberCount->SetText(fmt::format("{}/{}", team.CurrentMemberCount, team.MaxMemberCount));
  score->SetText(CountText(levels));
  requiredLevel->SetText(std::to_string(team.MinLevel));
  teamType->SetText(team.IsClosed ? "Closed" : "Opened");
  // Comes last, as the rows are drawn from members_ and teamInfo_ set above.
  tableView->RefreshAll();
}

Routine TeamInfoPopup::OnClickJoin() {
  // A player without a user has to choose a name first; an empty one ends the attempt.
  if (!Teams().IsMyUserExist() && (co_await ShowPopup<std::string>("NamePopup")).empty()) co_return;
  const JOIN_TYPE joined = co_await TeamActs::Join(teamInfo_, whereOpen_, joinBtn);
  // NONE means that nothing came of it, and the card stays open for another try.
  if (joined != JOIN_TYPE::NONE) PopupUtility::Close(joined);
}

Routine TeamInfoPopup::OnClickEdit() {
  if (co_await ShowPopup<bool>("TeamFormPopup")) SetTeamInfo(Teams().TeamData());
}

Routine TeamInfoPopup::OnClickLeave() {
  if (co_await IsAnswered({"Are you sure?", "Do you want to\nleave your team?", "Cancel", "Leave"}, true) &&
      co_await TeamActs::Leave(teamInfo_))
    PopupUtility::Close(JOIN_TYPE::NONE);
}

// ---- a leader ----

Routine TeamInfoPopup::CoOfferMenu(Ref<SceneObject> row, TeamMember member) {
  // Runs as menu_, so that a new tap or a choice in the menu can stop it before its two seconds
  // are over.
  leaderMenu->OpenFor(row, member);
  co_await Seconds(2);
  leaderMenu->Close();
}

Routine TeamInfoPopup::CoManage(TwoButtonPopup::Param question, bool yes, Task<bool> (*act)(TeamMember)) {
  // The member is copied out before the menu closes, as it is needed after the waits below.
  const TeamMember member = leaderMenu->Member();
  menu_.Stop();
  leaderMenu->Close();
  // The name goes into the {} of the message. As the message is shown with markup for its colour,
  // the name is prepared by OthersWordsInMarkup.
  question.message = fmt::format(fmt::runtime(question.message), OthersWordsInMarkup(member.UserName, playerNameLimit));
  question.hasMarkup = true;
  if (co_await IsAnswered(question, yes) && co_await act(member)) SetTeamInfo(Teams().TeamData());
}

Routine TeamInfoPopup::OnClickKick() {
  return CoManage(
      {"Kick Member?", "Do you want to kick\n<color=#DA329E>{}</color> out of your\nteam?", "Cancel", "Kick!"}, true,
      TeamActs::Kick);
}
// Here "Yes" is the first button, which answers false, so false is passed as the consent; in
// OnClickKick it is the second.
Routine TeamInfoPopup::OnClickMakeCoLeader() {
  return CoManage({"Make Co-leader", "Make\n<color=#65207C>{}</color> to\nCo-Leader?", "Yes", "No"}, false,
                  TeamActs::Promote);
}
Routine TeamInfoPopup::OnClickDemoteCoLeader() {
  return CoManage({"Demote Co-leader", "Demote \n<color=#65207C>{}</color> from\nCo-Leader?", "Yes", "No"}, false,
                  TeamActs::Demote);
}
