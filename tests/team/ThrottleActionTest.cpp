/*
 * Steps a World by hand to check that throttled calls close together reach the listeners as one,
 * with the last value, while a direct call does not wait.
 */
#include "team/ThrottleAction.h"

#include <gmock/gmock.h>

namespace {

TEST(ThrottleAction, ABurstIsHeardOnceWithItsLastValue) {
  World world;
  ThrottleAction<int> changed;
  std::vector<std::pair<double, int>> heard;
  changed.Add([&](int) { throw std::runtime_error("it silences nobody"); });
  changed.Add([&](int value) { heard.emplace_back(world.clock.Real(), value); });
  const auto run = [&](int frames) {
    for (int i = 0; i < frames; ++i) world.Step(0.01);
  };
  changed.ThrottleInvoke(1);
  run(5);
  EXPECT_TRUE(heard.empty());
  changed.ThrottleInvoke(2);  // 0.05 s are left, and become 0.04 s
  run(20);
  ASSERT_EQ(heard.size(), 1U);
  EXPECT_NEAR(heard[0].first, 0.09, 0.011);
  EXPECT_EQ(heard[0].second, 2);

  changed(3);
  changed.ThrottleInvoke(4);
  // After 0.09 s only the direct 3 was heard; the 4 follows by 0.12 s.
  run(9);
  EXPECT_EQ(heard.size(), 2U);
  run(3);
  EXPECT_EQ(heard.size(), 3U);
}

}  // namespace
