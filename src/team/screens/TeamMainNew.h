#pragma once

#include <string>

#include "outgame/OutgamePageBase.h"

class TeamBench;
struct Team;
struct User;
namespace engine {
class Image;
class Text;
}  // namespace engine

// The team's page: the bench in the garden. Whoever has no team finds one here, the others talk.
class TeamMainNew : public OutgamePageBase {
 public:
  void OnEnter() override;
  void OnExit() override;

  void OnClickCreateTeam();

 private:
  // Why nothing of teams can be seen; empty when there is nothing in the way.
  struct Obstacle {
    std::string words;
    const char* lumi = "";
  };
  static Obstacle FindObstacle();
  Routine CoFollow();
  Routine CoLogin();
  void RefreshUI();
  void TellOfLostTeam();
  void OnChangeMyData(const User&, const Team&) { RefreshUI(); }

  Routine following_, login_;

  Ref<SceneObject> notice, beforeJoinUI, afterJoinUI;
  Ref<TeamBench> bench;
  Ref<engine::Image> noticeLumi;
  Ref<engine::Text> noticeWords;
  BOOST_DESCRIBE_CLASS(TeamMainNew, (OutgamePageBase), (OnClickCreateTeam), (),
                       (notice, beforeJoinUI, afterJoinUI, bench, noticeLumi, noticeWords))
};
