/*
 * Sends pointer events straight to three kinds of button feedback and checks the object's scale.
 * The first answers at once, while the other two need Run to let their tweens play out.
 */
#include <gtest/gtest.h>

#include "ui/widgets/ButtonFeedback.h"

namespace {

class FeelTest : public testing::Test {
 protected:
  void Run(double seconds) {
    for (double time = 0; time < seconds - 1e-6; time += 0.05) world.Step(0.05);
  }

  World world;
  SceneObject& object = world.Make("button");
  const engine::PointerEvent touch;
};

TEST_F(FeelTest, GrowsWhileItIsHeld) {
  object.SetScale({2, 1, 1});
  auto& button = object.Add<ButtonScaleUpDown>();
  button.OnPointerDown(touch);
  // Grows by a tenth of the scale it had, 2 * 1.1, rather than to a fixed size.
  EXPECT_FLOAT_EQ(object.Scale().x, 2.2f);
  button.OnPointerExit(touch);
  EXPECT_EQ(object.Scale().x, 2);
  button.OnPointerEnter(touch);
  EXPECT_FLOAT_EQ(object.Scale().y, 1.1f);
  button.OnPointerUp(touch);
  // The press is over, so coming back over the button no longer makes it grow.
  button.OnPointerEnter(touch);
  EXPECT_EQ(object.Scale().x, 2);
}

TEST_F(FeelTest, EasesBackToRest) {
  object.SetScale({2, 1, 1});
  auto& canvas = object.Add<ButtonTweenCanvas>();
  // Each press starts before the last tween has ended. If the scale of that moment were taken as
  // the rest, the button would drift away from 2.
  for (int press = 0; press < 3; ++press) {  // quicker than its tweens
    canvas.OnPointerDown(touch);
    world.Step(0.02);
    canvas.OnPointerUp(touch);
  }
  Run(0.2);
  EXPECT_EQ(object.Scale(), (Vec3{2, 1, 1}));
  canvas.OnPointerDown(touch);
  Run(0.2);
  EXPECT_FLOAT_EQ(object.Scale().x, 2.2f);
}

TEST_F(FeelTest, WobblesLikeJelly) {
  auto& jelly = object.Add<JellyButtonTween>();
  jelly.OnPointerDown(touch);
  // Shrinks to 0.9 at once, then wobbles towards the held size of 1.1.
  EXPECT_FLOAT_EQ(object.Scale().x, 0.9f);
  Run(1.5);
  EXPECT_FLOAT_EQ(object.Scale().x, 1.1f);
  jelly.OnPointerUp(touch);
  Run(1.5);
  EXPECT_FLOAT_EQ(object.Scale().x, 1);
}

}  // namespace
