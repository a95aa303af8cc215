#pragma once

#include "rewards/RewardAnimation.h"
#include "ui/screens/Question.h"

// The flight of rewards. Coins come first, and their counter runs up; then everything else, one after the other. It
// closes by itself.
class RewardAnimationV2 : public Screen<RewardAnimationQuestion> {
 public:
  void OnPostExit() override;

  // A life that is the player's already flies from there to its counter, which waits for it. Over any screen.
  static Task<> FlyLife(Vec3 from);
  // Any other, such as one that a friend gets.
  static Task<> FlyHeart(Vec3 from, Ref<SceneObject> to);
  // Something lands on a target: it gives and flashes.
  static void GainEffect(Ref<SceneObject> goalArea);
  // The flight of one thing to a place in the world, which takes 0.7 seconds.
  static Tween GainMove(Ref<SceneObject> go, Vec3 endPos);

 private:
  void OnOpen(const RewardAnimationQuestion& question) override;
  Routine CoRun(std::vector<RewardAnimationData> rewards);
  Tween ShadePopup(float alpha);
  Routine CoCoins(int gained);
  Routine CoFlyCoin(Ref<SceneObject> coin, Ref<SceneObject> icon);
  Routine CoAmount(int gained);
  Routine CoItems(std::vector<RewardAnimationData> items);
  Routine CoFlyItem(RewardAnimationData item, Ref<SceneObject> target);

  // A flying thing from its pool, and back there.
  Ref<SceneObject> Take(const std::string& pool, Vec2 place);
  void Return(Ref<SceneObject> flying);

  std::vector<Ref<SceneObject>> flying_;

  Ref<SceneObject> shade, rewardParentTr;
  BOOST_DESCRIBE_CLASS(RewardAnimationV2, (UIBase), (), (), (shade, rewardParentTr))
};
