/*
 * Follows delayed and handed-over work frame by frame. Jobs append a character to a shared string,
 * and Frame empties it before stepping, so its result shows what ran in that frame and in which
 * order.
 */
#include "platform/TaskManager.h"

#include <gtest/gtest.h>

#include <string>
#include <thread>

#include "engine/core/Guard.h"

namespace {

class TaskManagerTest : public testing::Test {
 protected:
  std::function<void()> Note(char event) {
    return [this, event] { events += event; };
  }
  std::string Frame(double seconds = 0.1) {
    events.clear();
    world.Step(seconds);
    return events;
  }
  World world;
  std::string events;
};

TEST_F(TaskManagerTest, WorkComesInItsFrame) {
  TaskManager::DoNextFrame(Note('0'), 0);
  EXPECT_EQ(events, "0");
  TaskManager::DoNextFrame(Note('2'), 2);
  TaskManager::DoNextFrame(Note('1'));
  // At 0.1 s a frame, 0.3 s have passed in the third frame.
  TaskManager::DoSecondsAfter(Note('s'), 0.3f);
  EXPECT_EQ(Frame(), "1");
  EXPECT_EQ(Frame(), "2");
  EXPECT_EQ(Frame(), "s");
  TaskManager::DoNextFrame(Note('x'));
  // Stopping drops the work that still waits.
  TaskRunner::Instance().Stop();
  EXPECT_EQ(Frame(), "");
}

TEST_F(TaskManagerTest, OtherThreadsHandTheirWorkOver) {
  const int caught = engine::CaughtCount();
  std::thread([&] {
    TaskManager::ExecuteOnMainThread(Note('a'));
    // The failure is caught and counted once, and the job after it still runs. The empty function
    // adds nothing to the count.
    TaskManager::ExecuteOnMainThread([] { throw std::runtime_error("broken"); });
    TaskManager::ExecuteOnMainThread({});
    TaskManager::ExecuteOnMainThread(Note('b'));
  }).join();
  EXPECT_EQ(events, "");
  // On the main thread itself the work runs at once, ahead of the two jobs still waiting.
  TaskManager::ExecuteOnMainThread(Note('m'));
  EXPECT_EQ(events, "m");
  EXPECT_EQ(Frame(), "ab");
  EXPECT_EQ(engine::CaughtCount(), caught + 1);
}

platform::ManagedRoutine CoCount(std::string& events, int depth) {
  events += std::to_string(depth);
  if (depth < 2) co_yield CoCount(events, depth + 1);
  co_yield {};
  events += '.';
}

TEST_F(TaskManagerTest, AManagedRoutineStepsWithThePhysics) {
  TaskRunner& runner = TaskRunner::Instance();
  runner.RunManaged(CoCount(events, 0), Note('!'));
  Frame(0.02);
  EXPECT_EQ(Frame(0.02), "0");
  runner.PauseManaged();
  EXPECT_EQ(Frame(1), "");
  runner.ResumeManaged();
  // One second holds many physics steps, enough for the rest: depths 1 and 2 begin, three dots
  // follow as the levels end, and the callback comes last.
  EXPECT_EQ(Frame(1), "12...!");
}

}  // namespace
