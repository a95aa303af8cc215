/*
 * Plays the entrance and exit of a screen with one panel and checks where the panel stands,
 * whether it is active and which callbacks have run. Make builds the pair, a test starts an
 * animation, and Run moves the world's clock. The callbacks of the first test add different
 * amounts to one counter, so its value tells which of them were called.
 */
#include "ui/screens/TSNAnimatableBehaviour.h"

#include <gtest/gtest.h>

namespace {

class TSNAnimatableBehaviourTest : public testing::Test {
 protected:
  // Switched on, since that is when it looks at its elements.
  void Make(UIAnimationElement element) {
    // Made inactive, so that the elements are in place before SetActive at the end.
    SceneObject& object = world.Make("screen", nullptr, false);
    panel = &world.Make("panel", &object);
    panel->MakeRect().SetAnchoredPosition({10, 20});
    element.group = element.baseRectTr = panel;
    screen = &object.Add<TSNAnimatableBehaviour>();
    screen->animationElements = {element};
    object.SetActive(true);
  }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.05) world.Step(0.05);
  }

  World world;
  Ref<SceneObject> panel;
  Ref<TSNAnimatableBehaviour> screen;
};

TEST_F(TSNAnimatableBehaviourTest, SlidesInAndOut) {
  Make({.inAnim = UIAnimationInType::AppearToLeft, .outAnim = UIAnimationOutType::DisappearToUp});
  int ends = 0;
  screen->RunInAnimation(0, [&] { ++ends; });
  // The panel rests at x = 10 and enters from 75 to its right, so it stands at 85 before the first
  // step.
  EXPECT_EQ(panel->GetRect().AnchoredPosition(), (Vec2{85, 20}));
  Run(0.4);
  EXPECT_EQ(ends, 0);
  Run(0.2);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(panel->GetRect().AnchoredPosition(), (Vec2{10, 20}));
  EXPECT_EQ(panel->alpha, 1);

  screen->RunOutAnimation(0, [&] { ends += 10; });
  Run(0.1);
  screen->RunInAnimation(0, [&] { ends += 100; });  // the exit that it overtakes is over now
  // 1 from the first entrance and 10 from the exit cut short after 0.1 seconds; the new entrance
  // adds its 100 when it ends.
  EXPECT_EQ(ends, 11);
  Run(1);
  EXPECT_EQ(ends, 111);
  EXPECT_TRUE(panel->IsActive());
  EXPECT_EQ(panel->GetRect().AnchoredPosition(), (Vec2{10, 20}));
}

// One that only knows how to leave stands in its place when it is opened again.
TEST_F(TSNAnimatableBehaviourTest, ReturnsWithoutAnEntrance) {
  Make({.outAnim = UIAnimationOutType::Disappear});
  int ends = 0;
  // The second round starts with the panel that the first one hid. Each round adds 2, which makes
  // 4.
  for (int opening = 0; opening < 2; ++opening) {
    screen->RunInAnimation(0, [&] { ++ends; });
    EXPECT_TRUE(panel->IsActive());
    EXPECT_EQ(panel->alpha, 1);
    EXPECT_EQ(panel->Scale(), (Vec3{1, 1, 1}));
    screen->RunOutAnimation(0, [&] { ++ends; });
    Run(0.5);
    EXPECT_FALSE(panel->IsActive());
  }
  EXPECT_EQ(ends, 4);
}

}  // namespace
