/*
 * Shows a card over the game and checks that the game stands still until the card ends. Showing it
 * pauses the LifeCycle, and from then on frames go through StepCovered instead of Step. The
 * fixture writes pauses, returns, posted calls and card results into one string, so the tests
 * check their order as well.
 */
#include "engine/app/CardView.h"

#include <gtest/gtest.h>

#include "engine/controls/Pointer.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "tests/engine/app/Tap.h"

using namespace engine;

namespace {

class CardViewTest : public testing::Test {
 protected:
  CardViewTest() {
    Device::Current().facts.screenSize = {1080, 2400};
    Pointer::Current();
    view = std::make_unique<CardView>();
    LifeCycle::Current().pauseChanged.Add([&](bool paused) { heard += paused ? "pause " : "back "; });
  }
  // As the application steps it.
  void Frames(int count) {
    for (int i = 0; i < count; ++i) LifeCycle::Current().IsRunning() ? world.Step(0.1) : world.StepCovered(0.1);
  }
  void Show() {
    Cards::Current().Show(
        {.headline = "TEST", .lines = {"a line"}, .buttons = {"Buy", "Cancel"}, .seconds = 5},
        [&](const CardEnd& end) { heard += std::to_string(end.button) + (end.wasOver ? " over " : " early "); });
    Frames(1);
  }
  void Tap(const char* path) {
    TapOn(world, path);
    Frames(4);
  }

  World world;
  std::unique_ptr<CardView> view;
  std::string heard;
};

TEST_F(CardViewTest, TheGameStandsStillBehindACard) {
  Frames(1);
  // Posted before the card, this still runs; the reply posted behind the card has to wait until it
  // is gone.
  world.Post([&] { heard += "posted "; });
  Show();
  const Microseconds game = world.clock.Game(), unscaled = world.clock.Unscaled();
  const DateTicks date = world.clock.Utc();
  world.Post([&] { heard += "reply "; });
  Frames(60);
  EXPECT_EQ(heard, "pause posted ");
  EXPECT_EQ(world.clock.Game(), game);
  EXPECT_EQ(world.clock.Unscaled(), unscaled);
  // Sixty frames of 0.1 seconds move the calendar on by 6 seconds, while the game's clocks stay
  // where they were.
  EXPECT_EQ(world.clock.Utc() - date, 6 * ticksPerSecond);
  Tap("Card/Card/Buy");
  // The countdown of 5 seconds ran out within those 6, so button 0 ends the card as "over". The
  // game comes back first, then hears the reply and the result.
  EXPECT_EQ(heard, "pause posted back reply 0 over ");
  EXPECT_FALSE(world.Find("Card"));
}

TEST_F(CardViewTest, CrossAndBackKeyEndItEarly) {
  Show();
  Tap("Card/Card/Cross");
  Show();
  Input::Current().PressKey(Key::Back);
  Frames(4);
  // Cross and back key both report button -1, and "early" because the 5 seconds had not passed.
  EXPECT_EQ(heard, "pause back -1 early pause back -1 early ");
}

// The window goes and comes back while a card is up: the game hears nothing of it, and its countdown waits.
TEST_F(CardViewTest, TheWindowMayGoMeanwhile) {
  Show();
  LifeCycle::Current().SetPaused(true);
  EXPECT_FALSE(LifeCycle::Current().IsCovered());
  Frames(60);
  // Six seconds go by with the window away, yet more than 4 of the 5 are left.
  EXPECT_GT(Cards::Current().SecondsLeft(), 4) << "nobody has watched it";
  LifeCycle::Current().SetPaused(false);
  LifeCycle::Current().SetFocused(true);
  // The one pause is the card's own; the window's going and coming adds nothing.
  EXPECT_EQ(heard, "pause ");
  EXPECT_FALSE(LifeCycle::Current().HasFocus());
}

}  // namespace
