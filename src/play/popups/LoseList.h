#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

class AnimatorContinuousPlayer;

// What a player who gives a level up would lose: its progress, and the winning streak when this level counts for it.
class LoseList : public Component {
 public:
  void Show();

 private:
  Ref<AnimatorContinuousPlayer> winningStreakIcon;
  BOOST_DESCRIBE_CLASS(LoseList, (), (), (), (winningStreakIcon))
};

// The clip that shows a step of the winning streak, from 1 to 3.
const char* StreakClip(int carrotLevel);
