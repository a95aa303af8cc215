#pragma once

#include "ui/screens/Question.h"

// Invites to join a team, for the sake of its chest. Whether the player wants to.
struct TeamChestInducementQuestion {
  using Answer = bool;
  const char* screen = "TeamChestInducementPopup";
};

class TeamChestInducementPopup : public Screen<TeamChestInducementQuestion> {
 public:
  void OnClickGotoJoin() { Close(true); }

 private:
  BOOST_DESCRIBE_CLASS(TeamChestInducementPopup, (UIBase), (OnClickGotoJoin), (), ())
};
