#pragma once

#include "engine/core/Scene.h"
#include "engine/device/Cards.h"

namespace engine {

class Text;

// Draws the card that shows, in front of the game, and takes the player's choice.
class CardView {
 public:
  // From now on the player chooses.
  CardView();

 private:
  void BeginFrame();
  void ShowStrip();
  void ShowNotice();
  void Build(const Card& card);

  const Card* shown_ = nullptr;
  Ref<SceneObject> root_, strip_, notice_;
  double noticeEnd_ = 0;
  Ref<Text> countdown_;
};

}  // namespace engine
