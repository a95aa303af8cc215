/*
 * Declares the question that opens the founding popup and the popup itself, whose two buttons take
 * turns as the name becomes long enough or too short.
 */
#pragma once

#include <vector>

#include "ui/screens/Question.h"

class TeamForm;
namespace engine {
class Text;
}

struct TeamCreateQuestion {
  const char* screen = "TeamCreatePopup";
};

// Founds a team. What was filled in stays until there is one.
class TeamCreatePopup : public Screen<TeamCreateQuestion> {
 public:
  void OnNameChecked(bool isName);
  void OnClickDisableButton();
  Routine OnClickCreate();

 private:
  void OnOpen(const TeamCreateQuestion&) override;

  // Outlives closing, so that a form left half done is not filled anew.
  bool isFilled_ = false;

  Ref<TeamForm> form;
  Ref<SceneObject> createButton, disableButton;
  std::vector<Ref<engine::Text>> prices;  // on both
  BOOST_DESCRIBE_CLASS(TeamCreatePopup, (UIBase), (OnNameChecked, OnClickDisableButton, OnClickCreate), (),
                       (form, createButton, disableButton, prices))
};
