#pragma once

#include "presents/ChestQuestions.h"
#include "ui/screens/Question.h"
#include "wallet/Goods.h"

class RewardItemHandler;
namespace engine {
class Animator;
class Image;
class Particles;
}  // namespace engine

// Opens a chest. What is in it is the player's before anything moves; then it leaps out, piece by piece, and waits to
// be taken home. A tap anywhere ends the running stage of the show.
class ChestOpenPopup : public Screen<ChestOpenQuestion> {
 public:
  void OnPreExit() override;
  void OnBackButton(bool&) override {}

  void OnClickOpen() { isTapped_ = true; }
  void OnClickClose() { isTapped_ = true; }

 private:
  void OnOpen(const ChestOpenQuestion& question) override;
  void SetChestResource(ChestType type);

  Routine CoPlay(ChestOpenQuestion question);
  Routine CoWait(ChestType type);
  Routine CoOpen(bool isGrand);
  Routine CoShow(Goods goods, bool isGrand);
  void Leap(std::size_t place, Vec3 to, bool isPiece);
  // True once the player taps, false when the time is over.
  auto Stage(float seconds) {
    isTapped_ = false;
    return UntilOrTimeout([this] { return isTapped_; }, seconds);
  }

  bool isTapped_ = false;

  Ref<engine::Animator> chest;
  Ref<engine::Image> chestBody, chestOpen, chestClose, chestBadge;
  Ref<SceneObject> btnOpen, btnClaim, rays, glow;
  Ref<engine::Particles> burst, confetti;
  std::vector<Ref<SceneObject>> rewards, itemCounts;
  std::vector<Ref<RewardItemHandler>> items;
  std::vector<Ref<engine::Particles>> sparks, goldSparks;
  BOOST_DESCRIBE_CLASS(ChestOpenPopup, (UIBase), (OnClickOpen, OnClickClose), (),
                       (chest, chestBody, chestOpen, chestClose, chestBadge, btnOpen, btnClaim, rays, glow, burst,
                        confetti, rewards, itemCounts, items, sparks, goldSparks))
};
