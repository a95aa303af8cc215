#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

class AnimatorContinuousPlayer;
namespace engine {
class Image;
class Text;
}  // namespace engine

// What an attempt costs and has brought so far, unless it is won.
struct AtStake {
  bool costsLife = true;
  int collectCount = 0;  // for the weekday's mission
  int bears = 0;         // for the event shop
};

// What a player who gives a level up would lose: a life, and then whatever else is really at stake.
class LoseList : public Component {
 public:
  void Show(const AtStake& gathered);

 private:
  Ref<engine::Image> heart, collectEventIcon;
  Ref<engine::Text> heartCount, collectEventCount, bearCount;
  Ref<SceneObject> collectEvent, bears, friends;
  Ref<AnimatorContinuousPlayer> winningStreakIcon;
  BOOST_DESCRIBE_CLASS(LoseList, (), (), (),
                       (heart, collectEventIcon, heartCount, collectEventCount, bearCount, collectEvent, bears, friends,
                        winningStreakIcon))
};

// The clip that shows a step of the winning streak, from 1 to 3.
const char* StreakClip(int length);
