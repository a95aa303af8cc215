#pragma once

#include "outgame/LeagueTransitionQuestion.h"
#include "ui/screens/Question.h"

namespace engine {
class Animator;
}

// A curtain falls before the lobby and rises before that of the league, or back.
class ChampionsLeagueLobbyTransitionOverlay : public Screen<LeagueTransitionQuestion> {
 public:
  void OnCovered() { change_(); }
  void OnRise();
  void OnRisen() { Close(); }
  void OnBackButton(bool&) override {}

 private:
  void OnOpen(const LeagueTransitionQuestion& question) override;

  // Its two halves, from the sides of the window to the middle or back.
  void Draw(bool isShut);

  std::function<void()> change_;

  Ref<engine::Animator> motion;
  Ref<SceneObject> left, right;
  BOOST_DESCRIBE_CLASS(ChampionsLeagueLobbyTransitionOverlay, (UIBase), (OnCovered, OnRise, OnRisen), (),
                       (motion, left, right))
};
