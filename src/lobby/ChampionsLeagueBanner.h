#pragma once

#include "engine/data/Date.h"
#include "outgame/PlateBanner.h"

namespace engine {
class Text;
}

// The champions league: closed until the last levels are won, then the player's rank and the season's end. It leads
// into the league's own lobby.
class ChampionsLeagueBanner : public PlateBanner, public IMoveDestination {
 public:
  static constexpr int visibleLevel = 2580, openLevel = 2600;  // levels won

  void OnLobbyEnter() override;
  void OnLobbyExit() override;

  Vec3 GetPosition() const override { return Object().WorldPosition(); }
  Routine CoShowArriveEffect(int data) override;

  void OnClickBanner();

 private:
  void Redraw();
  Routine CoUpdateTimer(engine::Date end);

  Routine timer_;
  bool isFinish_ = false;  // until the scene loads again

  Ref<SceneObject> unlockUI, lockUI;
  Ref<engine::Text> rankText, timerText;
  BOOST_DESCRIBE_CLASS(ChampionsLeagueBanner, (PlateBanner), (OnClickBanner), (),
                       (unlockUI, lockUI, rankText, timerText))
};
