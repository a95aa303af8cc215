/*
 * Feeds touches and keys into the shared Input and checks what each stepped frame then shows of
 * them. Calls to Input only queue something; Frame() steps the world by 0.1 seconds and writes the
 * touches of that frame into one string, so a test can compare whole frames.
 */
#include "engine/controls/Input.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"

using namespace engine;

namespace {

class InputTest : public testing::Test {
 protected:
  // The touches of the next frame: "0 began 5 6"
  std::string Frame() {
    // Indexed by the number of the phase, so the order here must match that of the enumerators.
    static const char* const phases[] = {"began", "moved", "stationary", "ended", "canceled"};
    world.Step(0.1);
    std::string seen;
    for (const Touch& touch : input.Touches())
      seen += std::to_string(touch.id) + " " + phases[static_cast<int>(touch.phase)] + " " +
              std::to_string(static_cast<int>(touch.position.x)) + "; ";
    return seen;
  }
  World world;
  Input& input = Input::Current();
};

TEST_F(InputTest, NothingOfAQuickTouchIsLost) {
  // Both taps are queued before a frame runs. Each needs one frame to begin and one to end, and
  // the second waits for the first: four frames, all under id 0.
  input.Tap({5, 5});
  input.Tap({7, 7});
  EXPECT_EQ(Frame(), "0 began 5; ");
  EXPECT_TRUE(input.PressBegan());
  EXPECT_EQ(Frame(), "0 ended 5; ");
  EXPECT_TRUE(input.PressEnded());
  EXPECT_EQ(Frame(), "0 began 7; ");
  EXPECT_EQ(Frame(), "0 ended 7; ");
  EXPECT_EQ(Frame(), "");

  input.TouchDown({5, 5});
  input.TouchMove({6, 5});
  // A move that comes before the first frame is folded into the begin, which is seen at 6, not at
  // 5.
  EXPECT_EQ(Frame(), "0 began 6; ");
  EXPECT_EQ(Frame(), "0 stationary 6; ");
  input.TouchMove({8, 5});
  input.TouchMove({9, 5});
  EXPECT_EQ(Frame(), "0 moved 9; ");
  // From 6 over 8 to 9 within one frame: the moves add up to 3.
  EXPECT_EQ(input.Touches()[0].moved, (Vec2{3, 0}));
  input.TouchCancel();
  EXPECT_EQ(Frame(), "0 canceled 9; ");
}

TEST_F(InputTest, OneTouchAtATimeIfTheGameSaysSo) {
  input.TouchDown({1, 0}, 1);
  input.TouchDown({2, 0}, 2);
  EXPECT_EQ(Frame(), "1 began 1; 2 began 2; ");
  input.TouchUp({1, 0}, 1);
  input.TouchUp({2, 0}, 2);
  Frame();
  input.SetMultiTouch(false);
  input.TouchDown({1, 0}, 1);
  input.TouchDown({2, 0}, 2);
  EXPECT_EQ(Frame(), "1 began 1; ");
  // Finger 2 was turned away when it came down, so its moves stay unheard even after finger 1 has
  // gone.
  input.TouchMove({3, 0}, 2);
  input.TouchUp({1, 0}, 1);
  EXPECT_EQ(Frame(), "1 ended 1; ");
  input.TouchMove({4, 0}, 2);
  EXPECT_EQ(Frame(), "");
}

TEST_F(InputTest, KeysGoDownAndUpOnce) {
  input.KeyDown(Key::Back);
  Frame();
  EXPECT_TRUE(input.WentDown(Key::Back) && input.IsHeld(Key::Back) && !input.WentUp(Key::Back));
  input.KeyDown(Key::Back);  // the keyboard repeats it
  Frame();
  EXPECT_TRUE(!input.WentDown(Key::Back) && input.IsHeld(Key::Back));
  input.KeyUp(Key::Back);
  Frame();
  EXPECT_TRUE(input.WentUp(Key::Back) && !input.IsHeld(Key::Back));
  Frame();
  EXPECT_FALSE(input.WentUp(Key::Back));
}

TEST_F(InputTest, StrokesKnowWhatIsHeldWithThem) {
  input.KeyDown(Key::RightShift);
  input.PressKey(Key::Left);
  input.KeyUp(Key::RightShift);
  input.PressKey(Key::Left);
  Frame();
  // Stroke 0 is the shift key itself. Both Left strokes fall into the same frame, yet each keeps
  // the shift state of its own moment.
  EXPECT_TRUE(input.Strokes()[1].withShift);
  EXPECT_FALSE(input.Strokes()[2].withShift);
}

}  // namespace
