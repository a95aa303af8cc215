/*
 * Steps a small world by hand to check two idle motions on an object. Both must fall back to the
 * resting pose when the object is switched off and on, and the pumping one must rest for its delay
 * after two pumps.
 */
#include "spare/widgets/IdleMotion.h"

#include <gtest/gtest.h>

namespace {

class IdleMotionTest : public testing::Test {
 protected:
  void Run(double seconds) {
    // The margin keeps rounding in the summed steps from adding one too many: 0.8 s gives 16
    // steps.
    for (double time = 0; time < seconds - 1e-6; time += 0.05) world.Step(0.05);
  }
  void Toggle() {
    object.SetActive(false);
    object.SetActive(true);
  }

  World world;
  SceneObject& object = world.Make("lantern");
};

TEST_F(IdleMotionTest, BeginsAnewWhenShownAgain) {
  object.SetPosition({1, 2, 3});
  object.Add<AnimateUpDown>();
  SceneObject& pudding = world.Make("pudding", &object);
  pudding.Add<PuddingAnimation2>();
  Run(0.8);
  EXPECT_GT(object.Position().y, 2.05f);
  EXPECT_GT(pudding.Scale().x, 1.01f);
  Toggle();
  EXPECT_EQ(object.Position(), (Vec3{1, 2, 3}));
  EXPECT_EQ(pudding.Scale(), (Vec3{1, 1, 1}));
  Run(2);
  EXPECT_NEAR(object.Position().y, 2, 0.01);  // there and back
}

TEST_F(IdleMotionTest, RestsAfterEverySecondPump) {
  auto& pump = object.Add<AnimateScale>();
  pump.dur = 0.5f;
  pump.delay = 2;
  Toggle();
  const auto lowest = [&](double seconds) {
    float low = 1;
    for (double time = 0; time < seconds; time += 0.05) world.Step(0.05), low = std::min(low, object.Scale().x);
    return low;
  };
  EXPECT_LT(lowest(1), 0.92f);
  EXPECT_LT(lowest(1), 0.92f);
  // Each of the first two seconds held a pump; these 1.2 s lie within the delay of 2 s.
  EXPECT_GT(lowest(1.2), 0.98f);
}

}  // namespace
