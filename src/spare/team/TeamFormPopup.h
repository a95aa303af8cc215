#pragma once

#include "spare/team/PopupUtility.h"

class TeamForm;

// Changes the player's team, from among the older popups. Closes with true once the team is another one.
class TeamFormPopup : public BasePopupHandler {
 public:
  void OnWillEnter(const UIParameter& param) override;
  Routine OnClickBadge();
  Routine OnClickSave();

 private:
  Ref<TeamForm> form;
  BOOST_DESCRIBE_CLASS(TeamFormPopup, (BasePopupHandler), (OnClickBadge, OnClickSave), (), (form))
};
