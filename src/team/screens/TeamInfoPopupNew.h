#pragma once

#include <string>
#include <vector>

#include "team/TeamCard.h"
#include "ui/covers/CommonTwoButtonPopup.h"
#include "ui/screens/Question.h"

class TableView;
class TeamMemberListItemNew;
class TeamMemberMenu;
namespace engine {
class Image;
class Text;
}  // namespace engine

// A team's card: what it is, who belongs to it, and what the player may do: join or leave, and, as a leader, edit the
// team and look after its members.
class TeamInfoPopupNew : public Screen<TeamCardQuestion> {
 public:
  Routine OnClickJoin();
  void OnClickPending();
  Routine OnClickEdit();
  Routine OnClickLeave();

  Routine OnClickKick();
  Routine OnClickMakeCoLeader();
  Routine OnClickDemoteCoLeader();

 private:
  // What a leader does with a member.
  struct Deed {
    const char *title, *question, *nameColor, *first, *second;
    TwoButtonAnswer yes;
    Task<bool> (*act)(TeamMember);
  };

  void CreateImpl() override;
  void OnOpen(const TeamCardQuestion& question) override;
  void SetTeamInfo(const Team& team);
  // Asks the player first, and shows the team as it is afterwards.
  Routine CoManage(Deed deed);

  Team teamInfo_;
  TeamInfoPopupOpenSite whereOpen_{};
  std::vector<TeamMember> members_;  // as they are listed

  Ref<engine::Text> teamNameText, teamDescriptionText, memberCountText, teamScoreText, weeklyHelpsText,
      requiredLevelText, teamTypeText;
  Ref<engine::Image> badge;
  Ref<TableView> tableView;
  Ref<TeamMemberListItemNew> pattern;
  Ref<SceneObject> notMemberBtnGroup, memberBtnGroup, editBtn, joinBtn, pendingBtn;
  Ref<TeamMemberMenu> leaderMenu;
  BOOST_DESCRIBE_CLASS(TeamInfoPopupNew, (UIBase),
                       (OnClickJoin, OnClickPending, OnClickEdit, OnClickLeave, OnClickKick, OnClickMakeCoLeader,
                        OnClickDemoteCoLeader),
                       (),
                       (teamNameText, teamDescriptionText, memberCountText, teamScoreText, weeklyHelpsText,
                        requiredLevelText, teamTypeText, badge, tableView, pattern, notMemberBtnGroup, memberBtnGroup,
                        editBtn, joinBtn, pendingBtn, leaderMenu))
};
