#pragma once

#include "events/battle/TeamBattleQuestion.h"
#include "ranking/RankedRow.h"
#include "ui/screens/Question.h"

class Bubble;
class CountdownText;
class LeaderboardTab;
class RankedList;
struct BattlePlace;
namespace engine {
class Text;
}

// How the battle of teams stands, and who in the own team has brought how much. At the end it hands out the share.
class TeamBattlePopup : public Screen<TeamBattleQuestion> {
 public:
  void OnClickTab(int tab);
  // Also at the cross. The back key leaves the share for later.
  Routine OnClickContinue();

 private:
  void CreateImpl() override;
  void OnOpen(const TeamBattleQuestion& question) override;
  void Show(bool isNew);

  bool isTaking_ = false;

  // First the teams, then the members of the own one.
  std::vector<Ref<LeaderboardTab>> tabs;
  std::vector<Ref<RankedList>> lists;
  Ref<Bubble> bubble;
  Ref<CountdownText> timeLeft;
  Ref<engine::Text> words, notice, action;
  Ref<SceneObject> btnContinue;
  BOOST_DESCRIBE_CLASS(TeamBattlePopup, (UIBase), (OnClickTab, OnClickContinue), (),
                       (tabs, lists, bubble, timeLeft, words, notice, action, btnContinue))
};
