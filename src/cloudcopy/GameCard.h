#pragma once

#include "cloudcopy/UserGameData.h"
#include "foundation/TSNBehaviour.h"

namespace engine {
class Text;
}

// A game that the player may keep: how far it has come and what it holds.
class GameCard : public TSNBehaviour {
 public:
  void Show(const UserGameData& game);

 private:
  Ref<engine::Text> level, stars, coins;
  BOOST_DESCRIBE_CLASS(GameCard, (), (), (), (level, stars, coins))
};
