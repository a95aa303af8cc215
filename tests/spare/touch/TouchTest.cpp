/*
 * Feeds touches and keys into the engine's input, steps the world, and checks what three listeners
 * make of them: the manager that reports the first finger and the back key, the one that knows
 * drawn patterns, and the one that reports colliders coming to overlap. Input takes effect when a
 * frame runs, so the helpers put frames between the moves.
 */
#include <gmock/gmock.h>

#include "engine/controls/Input.h"
#include "engine/device/Device.h"
#include "spare/touch/InputManager.h"
#include "spare/touch/InputPatternManager.h"
#include "spare/touch/Trigger2DEventListener.h"

namespace {

struct TouchTest : testing::Test {
  TouchTest() { engine::Device::Current().facts.screenSize = {900, 900}; }
  void Frame(double seconds = 0.1) { world.Step(seconds); }
  // Through the middles of these cells of nine.
  void Draw(const std::string& points) {
    // Cells are numbered from 1 to 9, row by row, on a screen of 900 by 900. For '6' the cell is
    // 5, in column 2 and row 1, which gives (750, 450).
    const auto place = [](char point) {
      const int cell = point - '1';
      return Vec2{150.f + 300 * static_cast<float>(cell % 3), 150.f + 300 * static_cast<float>(cell / 3)};
    };
    input.TouchDown(place(points.front()));
    // One frame per point, so that no point is jumped over between two frames.
    for (const char point : points) {
      Frame();
      input.TouchMove(place(point));
    }
    Frame();
    input.TouchUp(place(points.back()));
    Frame();
  }

  World world;
  engine::Input& input = engine::Input::Current();
};

TEST_F(TouchTest, TellsWhatTheFirstFingerDoes) {
  std::string heard;
  const Ref<InputManager> manager = InputManager::Instance();
  manager->onMouseDown.Add([&](Vec2) { heard += "down "; });
  manager->onMousePress.Add([&](Vec2) { heard += "press "; });
  manager->onMouseDrag.Add([&](Vec2 place) { heard += "drag" + std::to_string(static_cast<int>(place.x)) + " "; });
  manager->onMouseUp.Add([&](Vec2) { heard += "up "; });
  manager->onEscape.Add([&] { heard += "back "; });
  input.TouchDown({5, 5});
  Frame();
  Frame();
  input.TouchMove({8, 5});
  Frame();
  input.TouchUp({8, 5});
  Frame();
  // The first frame gives down and press, the second press, the third press and drag8. The frame
  // of the release gives up without another press.
  EXPECT_EQ(std::exchange(heard, {}), "down press press press drag8 up ");

  Frame(2);
  EXPECT_EQ(heard, "");
  // After the first press the others follow 0.5 and then 0.2 seconds later. The second is dropped;
  // the third comes 0.7 after the first and is heard, so a dropped press does not restart the
  // wait.
  for (const double pause : {1.0, 0.5, 0.2}) {
    Frame(pause - 0.1);
    input.PressKey(engine::Key::Back);
    Frame(0.05);
    Frame(0.05);
  }
  EXPECT_EQ(std::exchange(heard, {}), "back back ") << "the second came too early";
  world.clock.timeScale = 0;
  input.Tap({5, 5});
  Frame();
  world.clock.timeScale = 1;
  Frame();
  EXPECT_EQ(heard, "") << "the press belongs to the time that stood still";
}

TEST_F(TouchTest, KnowsPatterns) {
  int opened = 0;
  EXPECT_TRUE(InputPatternManager::RegisterPattern("159", [&] { ++opened; }));
  // A pattern can be registered once, and an empty one not at all; both attempts return false and
  // change nothing.
  EXPECT_FALSE(InputPatternManager::RegisterPattern("159", [] {}));
  EXPECT_FALSE(InputPatternManager::RegisterPattern("", [&] { ++opened; }));
  Draw("159");
  EXPECT_EQ(opened, 1);
  // Neither a longer drawing that begins with the pattern nor one that starts between the points
  // may open it.
  Draw("1596");
  input.TouchDown({300, 300});  // between the points
  Frame();
  for (const Vec2 place : {Vec2{150, 150}, {450, 450}, {750, 750}}) {
    input.TouchMove(place);
    Frame();
  }
  input.TouchUp({750, 750});
  Frame();
  EXPECT_EQ(opened, 1);
  InputPatternManager::UnRegisterPattern("159");
  Draw("159");
  EXPECT_EQ(opened, 1);
}

TEST_F(TouchTest, TellsWhatComesToLieOverAThing) {
  SceneObject& door = world.Make("door");
  door.Add<engine::Collider>().size = {2, 2};
  SceneObject& lamp = world.Make("lamp");
  lamp.Add<engine::Collider>();
  lamp.SetPosition({5, 0, 0});
  lamp.SetAngle(45);
  int entered = 0;
  door.Add<Trigger2DEventListener>().onTriggerEnter.Add([&](auto, auto other) {
    EXPECT_EQ(&other->Object(), &lamp);
    ++entered;
  });
  // The door ends at x = 1, and the turned lamp reaches it from 1.6 but not from 1.8. Moving on
  // inside adds nothing; after leaving to -3, coming back counts again.
  for (const auto& [x, count] : {std::pair{1.8f, 0}, {1.6f, 1}, {0.f, 1}, {-3.f, 1}, {0.f, 2}}) {
    lamp.SetPosition({x, 0, 0});
    Frame();
    EXPECT_EQ(entered, count) << x;
  }
}

}  // namespace
