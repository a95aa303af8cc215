/*
 * Shows alerts through the real view and answers them by taps and the back key. Alerts wait in a
 * shared queue and appear one at a time, each calling its own handler when it is answered. The
 * view and the pointer work on the world of the fixture, so nothing happens until frames are
 * stepped.
 */
#include "engine/app/AlertView.h"

#include <gtest/gtest.h>

#include "engine/controls/Pointer.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "tests/engine/app/Tap.h"

using namespace engine;

namespace {

class AlertViewTest : public testing::Test {
 protected:
  AlertViewTest() {
    // Game time stands still, so alerts have to appear and close without it.
    world.clock.timeScale = 0;
    Device::Current().facts.screenSize = {1080, 2400};
    Pointer::Current();
    view = std::make_unique<AlertView>();
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Step(0.1);
  }
  void Tap(const char* path) {
    TapOn(world, path);
    Frames(4);
  }

  World world;
  std::unique_ptr<AlertView> view;
  std::string answers;
};

TEST_F(AlertViewTest, ThePlayerAnswersOneAfterTheOther) {
  const auto note = [&](bool yes) { answers += yes ? "yes " : "no "; };
  // All three are asked for at once, yet each tap below answers just the one in front.
  for (int i = 0; i < 3; ++i) Alerts::Current().Show({.title = "Quit?", .yes = "Quit", .no = "Stay"}, note);
  Frames(5);
  EXPECT_EQ(answers, "");
  Tap("Alert/Card/Yes");
  Tap("Alert/Card/No");
  EXPECT_EQ(answers, "yes no ");
  Input::Current().PressKey(Key::Back);
  Frames(1);
  // The alert uses up the back key, so the game behind it does not see the release.
  EXPECT_FALSE(Input::Current().WentUp(Key::Back));
  Frames(3);
  EXPECT_EQ(answers, "yes no no ");
  EXPECT_FALSE(world.Find("Alert"));
}

TEST_F(AlertViewTest, WordsOpenTheirAddress) {
  std::string opened;
  Device::Current().openLink = [&](const std::string& address) { return opened = address, true; };
  Alerts::Current().Show({.title = "Terms",
                          .message = "Please read our long and detailed Terms of Service before you play.",
                          .links = {{"Terms of Service", "https://a.example"}}});
  Frames(2);
  Tap("Alert/Card/Message/Link");
  EXPECT_EQ(opened, "https://a.example");
  // Tapping the link opens the address but is no answer, so the alert stays.
  EXPECT_TRUE(Alerts::Current().Showing());
}

}  // namespace
