#pragma once

#include "outgame/MenuQuestions.h"
#include "ui/screens/Question.h"

class LifeMessageListItem;
class TableView;
namespace engine {
class Text;
}

// The mailbox: lives that friends have sent, and those from chests, to be taken while one has room for them. Whoever
// has none and no team is invited to join one, or hears from which level on he can.
class LivesPopup : public Screen<LivesQuestion> {
 public:
  void OnClickJoinATeam() { Close(true); }

 private:
  void CreateImpl() override;
  void OnOpen(const LivesQuestion&) override;
  void OnPostEnter() override;
  void Refresh();
  void OnClickClaim(const LifeMessageListItem& row);

  Ref<SceneObject> tutorialPanel, livesPanel, emptyMessage, goToTeamBtn, okButton;
  Ref<LifeMessageListItem> lifeMessageBase;
  Ref<TableView> tableView;
  Ref<engine::Text> invitation, inboxLivesCount;
  BOOST_DESCRIBE_CLASS(LivesPopup, (UIBase), (OnClickJoinATeam), (),
                       (tutorialPanel, livesPanel, emptyMessage, goToTeamBtn, okButton, lifeMessageBase, tableView,
                        invitation, inboxLivesCount))
};
