#pragma once

#include "team/TeamRecords.h"
#include "ui/screens/Question.h"

class TeamForm;
namespace engine {
class Text;
}

// Whether the team is another one now.
struct TeamEditQuestion {
  using Answer = bool;
  const char* screen = "TeamEditPopup";
  Team team;
};

// Everything of a team that its leader can change: all but its name. A change that fails leaves the form open.
class TeamEditPopup : public Screen<TeamEditQuestion> {
 public:
  Routine OnClickSave();

 private:
  void OnOpen(const TeamEditQuestion& question) override;

  Ref<TeamForm> form;
  Ref<engine::Text> teamName;
  BOOST_DESCRIBE_CLASS(TeamEditPopup, (UIBase), (OnClickSave), (), (form, teamName))
};
