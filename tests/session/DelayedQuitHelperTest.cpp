/*
 * Follows a quit from the request to the end of the application and notes in events who was told
 * and when. Shutdown listeners run after the level is gone, and the application ends after them.
 * The order of the notes depends on whether the player or the window began the quit.
 */
#include "session/DelayedQuitHelper.h"

#include <gmock/gmock.h>

#include "engine/device/LifeCycle.h"

using engine::LifeCycle;
using testing::ElementsAre;

namespace {

struct DelayedQuitHelperTest : testing::Test {
  DelayedQuitHelperTest() {
    world.AddScene("level", [] { World::Current().Make("board"); });
    world.LoadScene("level");
    Run(3);
    DelayedQuitHelper::OnShutDown().Add([this] {
      // The board belongs to the level, so finding it here would mean that the scene had not been
      // left yet.
      events.push_back(world.Find("board") ? "too early" : "reminders");
      // The failure is deliberate: the next listener must still be called and the quit must go on.
      throw std::runtime_error("cannot be planned");
    });
    DelayedQuitHelper::OnShutDown().Add([this] { events.push_back("mailbox"); });
    LifeCycle::Current().quitting.Add([this] { events.push_back("end"); });
    // Added after the listener that notes "end", so a closed window notes that first and only then
    // starts the shutdown.
    LifeCycle::Current().quitting.Add([] { DelayedQuitHelper::QuitApplication(); });
  }
  void Run(int frames) {
    for (int i = 0; i < frames && !LifeCycle::Current().HasEnded(); ++i) {
      world.Step(0.1);
      LifeCycle::Current().EndFrame();
    }
  }

  World world;
  std::vector<std::string> events;
};

TEST_F(DelayedQuitHelperTest, ThePlayerQuits) {
  DelayedQuitHelper::QuitApplication(true);
  // A second request must not make the listeners run twice.
  DelayedQuitHelper::QuitApplication(true);
  EXPECT_TRUE(DelayedQuitHelper::IsShuttingDown());
  Run(30);
  EXPECT_TRUE(LifeCycle::Current().HasEnded());
  EXPECT_THAT(events, ElementsAre("reminders", "mailbox", "end"));
}

TEST_F(DelayedQuitHelperTest, TheWindowIsClosed) {
  LifeCycle::Current().Quit();
  Run(30);
  EXPECT_TRUE(LifeCycle::Current().HasEnded());
  EXPECT_THAT(events, ElementsAre("end", "reminders", "mailbox"));
}

TEST_F(DelayedQuitHelperTest, AHeldChangeOfSceneHoldsNoQuit) {
  // Game time stands still and the load is held, so the quit can wait for neither. Sixty frames
  // have to be enough.
  world.clock.timeScale = 0;
  world.LoadScene("level").Hold();
  DelayedQuitHelper::QuitApplication(true);
  Run(60);
  EXPECT_TRUE(LifeCycle::Current().HasEnded());
}

}  // namespace
