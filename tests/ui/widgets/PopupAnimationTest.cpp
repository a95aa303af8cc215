/*
 * Shows and hides one panel with two kinds of popup animation, one after the other, and checks
 * that each step ends in time and that the panel finds its place again. Opener awaits the
 * animations in a coroutine and notes when each has ended.
 */
#include "ui/widgets/PopupAnimation.h"

#include <gtest/gtest.h>

#include "foundation/TSNUpdater.h"

namespace {

class Opener : public Component {
 public:
  std::vector<std::string> seen;
  Routine CoOpen(Ref<PopupAnimation> animation) {
    co_await animation->CoShowAnimation();
    seen.push_back("open");
    co_await animation->CoHideAnimation();
    seen.push_back("closed");
  }
};

TEST(PopupAnimation, EndsWhereItBegan) {
  World world;
  world.Make("TSNUpdater").Add<TSNUpdater>();
  // Inactive until both animations have their target.
  SceneObject& panel = world.Make("panel", nullptr, false);
  panel.SetPosition({10, 20, 0});
  auto& drop = panel.Add<PopupAnimationV2>();
  auto& grow = panel.Add<PopupScaleAnimation>();
  drop.target = grow.target = &panel;
  panel.SetActive(true);
  Opener& opener = world.Make("opener").Add<Opener>();
  for (PopupAnimation* animation : {static_cast<PopupAnimation*>(&drop), static_cast<PopupAnimation*>(&grow)}) {
    opener.seen.clear();
    opener.CoOpen(animation);
    // After 0.9 seconds the showing is over but the hiding is not; after 1.4 both are.
    for (int frame = 0; frame < 18; ++frame) world.Step(0.05);
    EXPECT_EQ(opener.seen, std::vector<std::string>{"open"});
    for (int frame = 0; frame < 10; ++frame) world.Step(0.05);
    EXPECT_EQ(opener.seen.size(), 2u);
  }
  EXPECT_EQ(panel.Scale(), Vec3());
  // Hiding has moved the panel, yet showing it again has to lead back to the first position, not
  // to where it was left.
  drop.AnimateShow({});
  for (int frame = 0; frame < 20; ++frame) world.Step(0.05);
  EXPECT_EQ(panel.Position(), (Vec3{10, 20, 0}));
}

}  // namespace
