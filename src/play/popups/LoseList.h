#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

class AnimatorContinuousPlayer;
namespace engine {
class Image;
class Text;
}  // namespace engine

// What a player who gives a level up would lose: a life, and then whatever else is really at stake.
class LoseList : public Component {
 public:
  // With what the attempt has brought to the weekday's mission.
  void Show(int collectCount);

 private:
  Ref<engine::Image> heart, collectEventIcon;
  Ref<engine::Text> heartCount, collectEventCount;
  Ref<SceneObject> collectEvent, friends;
  Ref<AnimatorContinuousPlayer> winningStreakIcon;
  BOOST_DESCRIBE_CLASS(LoseList, (), (), (),
                       (heart, collectEventIcon, heartCount, collectEventCount, collectEvent, friends,
                        winningStreakIcon))
};

// The clip that shows a step of the winning streak, from 1 to 3.
const char* StreakClip(int carrotLevel);
