#pragma once

#include <vector>

#include "spare/team/TwoButtonPopup.h"
#include "team/TeamCard.h"

class TableView;
class TeamMemberListItemNew;
class TeamMemberMenu;
namespace engine {
class Image;
}

// A team's card among the older popups. Co-leaders edit the team, too, and the menu of a member goes by itself. Closes
// with what came of joining or leaving.
class TeamInfoPopup : public BasePopupHandler {
 public:
  struct Param {
    Team team;
    TeamInfoPopupOpenSite whereOpen = TeamInfoPopupOpenSite::ByTeams;
  };
  void OnWillEnter(const UIParameter& param) override;

  Routine OnClickJoin();
  Routine OnClickEdit();
  Routine OnClickLeave();

  Routine OnClickKick();
  Routine OnClickMakeCoLeader();
  Routine OnClickDemoteCoLeader();

 private:
  void SetTeamInfo(const Team& team);
  Routine CoOfferMenu(Ref<SceneObject> row, TeamMember member);
  // Asks first; the message has a place for the member's name.
  Routine CoManage(TwoButtonPopup::Param question, bool yes, Task<bool> (*act)(TeamMember));

  Team teamInfo_;
  TeamInfoPopupOpenSite whereOpen_{};
  std::vector<TeamMember> members_;  // as they are listed
  Routine menu_;

  Ref<engine::Image> badge;
  Ref<engine::Text> teamName, description, memberCount, score, requiredLevel, teamType;
  Ref<TableView> tableView;
  Ref<TeamMemberListItemNew> pattern;
  Ref<SceneObject> notMemberBtnGroup, memberBtnGroup, editBtn, joinBtn, pendingBtn;
  Ref<TeamMemberMenu> leaderMenu;
  BOOST_DESCRIBE_CLASS(TeamInfoPopup, (BasePopupHandler),
                       (OnClickJoin, OnClickEdit, OnClickLeave, OnClickKick, OnClickMakeCoLeader,
                        OnClickDemoteCoLeader),
                       (),
                       (badge, teamName, description, memberCount, score, requiredLevel, teamType, tableView, pattern,
                        notMemberBtnGroup, memberBtnGroup, editBtn, joinBtn, pendingBtn, leaderMenu))
};
