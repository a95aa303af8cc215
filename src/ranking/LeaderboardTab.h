#pragma once

#include "foundation/Host.h"

class PlaceText;
namespace engine {
class Image;
}

// One of the board's lists by its name, with the own place in it.
class LeaderboardTab : public Component {
 public:
  void SetChosen(bool isChosen);
  // As PlaceText shows it. News of a better one than before turn it over.
  void SetPlace(int number, int last, bool isNews);

 private:
  Routine CoTurnOver(int number, int last);

  int shown_ = 0;
  Routine turning_;
  Tween half_;  // of the turn

  Ref<engine::Image> background;
  Ref<PlaceText> place;
  BOOST_DESCRIBE_CLASS(LeaderboardTab, (), (), (), (background, place))
};
