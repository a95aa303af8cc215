#pragma once

#include "events/team/TeamEventGuideQuestion.h"
#include "ui/screens/Question.h"

// How an event of teams goes, and the way to the page where one finds a team.
class TeamEventGuidePopup : public Screen<TeamEventGuideQuestion> {
 public:
  void OnClickTeam();

 private:
  BOOST_DESCRIBE_CLASS(TeamEventGuidePopup, (UIBase), (OnClickTeam), (), ())
};
