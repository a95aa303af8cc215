#pragma once

#include "engine/data/Date.h"
#include "outgame/BannerBase.h"
#include "ranking/RankelRushHelper.h"

namespace engine {
class Text;
}

// How the player stands in the star rush: it can be joined, it runs, or its reward waits.
class StarRushBanner : public BannerBase {
 public:
  enum class State : int { None, Joinable, InProgress, Claim };
  static State CurrentState();

  void OnLobbyEnter() override;
  void OnLobbyExit() override;
  void ForceRefresh() override { Refresh(); }
  // The stars of the last level have brought the player to the top.
  Routine CoCollect(int begunBefore) override;

  void OnClickBanner() { OpenStarRushPopup(); }
  // Whatever comes next for the player: a name, the invitation, the table.
  static void OpenStarRushPopup();

 private:
  void CreateImpl() override;
  void OnReceiveJoinResponse(JoinResultType result);
  void Refresh();
  Routine CoUpdateTimer(engine::Date endTime);

  Routine timer_;

  Ref<engine::Text> timerText, currRank;
  Ref<SceneObject> starRushStarImage;
  BOOST_DESCRIBE_CLASS(StarRushBanner, (BannerBase), (OnClickBanner), (), (timerText, currRank, starRushStarImage))
};
