/*
 * Shows a team's card and carries out what the player decides on it. OnOpen picks the buttons, and
 * SetTeamInfo rebuilds the texts and the sorted members_ that the table reads. Edits and a
 * leader's deeds first ask in another popup, then act, and on success pass the controller's fresh
 * team to SetTeamInfo again. Joining and leaving close the card instead.
 */
#include "team/screens/TeamInfoPopupNew.h"

#include <fmt/format.h>

#include <algorithm>
#include <tuple>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/LayoutBox.h"
#include "team/TeamActs.h"
#include "team/TeamDBController.h"
#include "team/screens/TeamEditPopup.h"
#include "team/screens/TeamLooks.h"
#include "team/screens/TeamMemberListItemNew.h"
#include "team/screens/TeamMemberMenu.h"
#include "ui/widgets/MessageSystem.h"
#include "ui/widgets/OthersWords.h"
#include "ui/widgets/TableView.h"
#include "wallet/AmountText.h"

void TeamInfoPopupNew::CreateImpl() {
  tableView->ShowRows(
      "TeamMemberListItemNew", &pattern->Object(), [this] { return static_cast<int>(members_.size()); },
      [this](const Ref<SceneObject>& object, int index) {
        const TeamMember& member = members_.at(static_cast<std::size_t>(index));
        const Ref<TeamMemberListItemNew> row = object->Get<TeamMemberListItemNew>();
        row->SetData(index, member);
        // Object and member are copied into the tap, because SetTeamInfo clears members_. On a
        // foreign team the tap does nothing.
        row->onClick = [this, object, member] {
          if (teamInfo_.UId == TeamDBController::Instance().MyData().TeamId) leaderMenu->OpenFor(object, member);
        };
      });
  tableView->OnScrolling.Add(Ref(this), std::function<void(Vec2)>([this](Vec2) {
                               // Closes only under the player's own drag, not when the table
                               // scrolls for other reasons.
                               if (leaderMenu->IsActive() && tableView->IsDragged()) leaderMenu->Close();
                             }));
}

void TeamInfoPopupNew::OnOpen(const TeamCardQuestion& question) {
  whereOpen_ = question.whereOpen;
  const TeamDBController& teams = TeamDBController::Instance();
  const bool isMember = question.team.UId == teams.MyData().TeamId;
  memberBtnGroup->SetActive(isMember);
  notMemberBtnGroup->SetActive(!isMember);
  // A request that is still open puts the pending button in place of "Join".
  const bool isPending = teams.IsPendingTeamId(question.team.UId);
  joinBtn->SetActive(!isPending);
  pendingBtn->SetActive(isPending);
  // The menu may still be open from the last visit, for a member of another team.
  leaderMenu->Object().SetActive(false);
  engine::Layout::Run(Object());  // the description must know its room
  SetTeamInfo(question.team);
}

// A word that is too long for a line goes on in the next one. Only what has no room even so gets smaller.
static void ShowWhole(const Ref<engine::Text>& text, const std::string& words) {
  const Vec2 room = text->Object().GetRect().Size();
  text->SetText(words);
  // Measured without shrinking, at full size: in a room 60 high, words that wrap to 80 are made
  // smaller, and those that need 50 are not.
  text->shrinks = false;
  text->shrinks = text->PreferredSize(room.x).y > room.y;
}

// Whoever has no name has not quite arrived, and does not count.
void TeamInfoPopupNew::SetTeamInfo(const Team& team) {
  // A copy, as its member count is corrected below; the total from the records stays untouched in
  // team.
  teamInfo_ = team;
  members_.clear();
  int helps = 0, score = 0;
  for (const auto& [id, member] : team.Members) {
    if (member.UserName.empty()) {
      // With 50 on record and one nameless the card says 49, and "Join" is no longer pale, since
      // JoinAlpha gets this copy.
      --teamInfo_.CurrentMemberCount;
      continue;
    }
    members_.push_back(member);
    helps += member.HelpCount;
    score += member.Level;
  }
  // Highest level first, and among equals the most helps: level 30 with 5 helps, then 30 with 2,
  // then 29 with 90.
  std::ranges::sort(members_, std::greater(),
                    [](const TeamMember& one) { return std::tuple(one.Level, one.HelpCount); });

  const User& me = TeamDBController::Instance().MyData();
  const bool isFromBattle = whereOpen_ == TeamInfoPopupOpenSite::ByCorletBattle;  // there co-leaders edit as well
  // Ranks are compared by order, so a leader passes the co-leader's bar as well.
  editBtn->SetActive(team.UId == me.TeamId && me.Rank >= (isFromBattle ? MemberRank::CoLeader : MemberRank::Leader));
  badge->SetSprite(BadgeSprite(team.BadgeIndex));
  teamNameText->SetText(OthersWords(team.Name, teamNameLimit));
  ShowWhole(teamDescriptionText, OthersWords(team.Description, teamDescriptionLimit));
  memberCountText->SetText(fmt::format("{}/{}", teamInfo_.CurrentMemberCount, team.MaxMemberCount));
  joinBtn->alpha = JoinAlpha(teamInfo_);
  weeklyHelpsText->SetText(CountText(helps));
  teamScoreText->SetText(CountText(score));
  teamTypeText->SetText(team.IsClosed ? "Closed" : "Open");
  requiredLevelText->SetText(std::to_string(team.MinLevel));
  // Last, when members_ is complete and sorted.
  tableView->RefreshAll(true);
}

// ---- a visitor ----

Routine TeamInfoPopupNew::OnClickJoin() {
  const JOIN_TYPE joined = co_await TeamActs::Join(teamInfo_, whereOpen_, joinBtn);
  // NONE leaves the card open for another try; any other result is handed on as the card's answer.
  if (joined != JOIN_TYPE::NONE) Close(joined);
}

void TeamInfoPopupNew::OnClickPending() { MessageSystem::Instance()->ShowMessage(Message::RequestIsPending); }

// ---- a member ----

Routine TeamInfoPopupNew::OnClickEdit() {
  // A false answer means nothing was saved, and the card stays as it is.
  if (co_await Asked(TeamEditQuestion{.team = teamInfo_})) SetTeamInfo(TeamDBController::Instance().TeamData());
}

Routine TeamInfoPopupNew::OnClickLeave() {
  const TwoButtonAnswer answer = co_await Asked(TwoButtonQuestion{
      .title = "Are you sure?", .message = "Do you want to\nleave your team?", .first = "Cancel", .second = "Leave"});
  // The service is asked only after the second button, "Leave"; if leaving fails the card stays
  // open.
  if (answer == TwoButtonAnswer::Second && co_await TeamActs::Leave(teamInfo_)) Close();
}

// ---- a leader ----

Routine TeamInfoPopupNew::CoManage(Deed deed) {
  // Copied before the menu closes, because the deed happens only after the player has answered.
  const TeamMember member = leaderMenu->Member();
  leaderMenu->Close();
  // The message has markup on for the colour, so the name takes the markup form of OthersWords.
  const std::string name =
      fmt::format("<color={}>{}</color>", deed.nameColor, OthersWordsInMarkup(member.UserName, playerNameLimit));
  // The question is known only at run time, hence fmt::runtime. Each deed's question must have a
  // single {} for the name.
  const TwoButtonAnswer answer =
      co_await Asked(TwoButtonQuestion{.title = deed.title,
                                       .message = fmt::format(fmt::runtime(deed.question), name),
                                       .first = deed.first,
                                       .second = deed.second,
                                       .hasMarkup = true});
  // Which button means yes differs by deed, so it is compared with deed.yes and not with a fixed
  // one.
  if (answer == deed.yes && co_await deed.act(member)) SetTeamInfo(TeamDBController::Instance().TeamData());
}

Routine TeamInfoPopupNew::OnClickKick() {
  // Here refusing comes first and the deed second; the two deeds below have "Yes" first. A swap of
  // the labels must change the TwoButtonAnswer too.
  return CoManage({"Kick Member?", "Do you want to kick\n{} out of your\nteam?", "#DA329E", "Cancel", "Kick!",
                   TwoButtonAnswer::Second, TeamActs::Kick});
}
Routine TeamInfoPopupNew::OnClickMakeCoLeader() {
  return CoManage(
      {"Make Co-leader", "Make\n{} to\nCo-Leader?", "#65207C", "Yes", "No", TwoButtonAnswer::First, TeamActs::Promote});
}
Routine TeamInfoPopupNew::OnClickDemoteCoLeader() {
  return CoManage({"Demote Co-leader", "Demote \n{} from\nCo-Leader?", "#65207C", "Yes", "No", TwoButtonAnswer::First,
                   TeamActs::Demote});
}
