#pragma once

#include <string>

#include "foundation/Host.h"
#include "team/TeamActs.h"

namespace engine {
class Image;
class Text;
class TextInput;
}  // namespace engine

// What both forms for a team hold: its badge, its words, whether it is open, and from which level on.
class TeamForm : public Component {
 public:
  void Show(const TeamActs::Form& form);
  // As it is filled in now.
  const TeamActs::Form& Read();

  // Whether the name has letters enough, after each change.
  Event<bool> nameChecked;

  Routine OnClickBadgeBrowse();
  void OnClickTeamType();
  void OnClickRequiredLevel(int step);
  void OnNameChanged(const std::string& name);
  void OnDescChanged(const std::string& description);

 private:
  TeamActs::Form form_;

  Ref<engine::Image> badgeFlag;
  Ref<engine::TextInput> teamName, teamDesc;
  Ref<engine::Text> nameTextLength, descTextLength, teamType, requiredLevelText;
  BOOST_DESCRIBE_CLASS(TeamForm, (),
                       (nameChecked, OnClickBadgeBrowse, OnClickTeamType, OnClickRequiredLevel, OnNameChanged,
                        OnDescChanged),
                       (), (badgeFlag, teamName, teamDesc, nameTextLength, descTextLength, teamType, requiredLevelText))
};
