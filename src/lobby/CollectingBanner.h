#pragma once

#include "outgame/PlateBanner.h"

namespace engine {
class Text;
}

// The sign of an event that levels bring something to: it hops in when the player comes home.
class CollectingBanner : public PlateBanner {
 public:
  void OnLobbyEnter() override;

 protected:
  // Ends as it lands. Signs follow one another, so that each is seen.
  Routine CoReceive(int count, int begunBefore);
  void SetProgress(float share) { FillBar(progress, share); }
  // Nobody has to wait for that.
  Routine CoGrowTo(float share);

 private:
  Ref<SceneObject> gain;
  Ref<engine::Text> gainCount;
  Ref<engine::Image> progress;  // nothing for an event without a goal
  BOOST_DESCRIBE_CLASS(CollectingBanner, (PlateBanner), (), (), (gain, gainCount, progress))
};
