/*
 * Runs the same five tasks once in series and once in parallel, and reads the order of their steps
 * from the letters they leave in said. One task hands in a nested routine and one throws, which
 * must stop neither the others nor onComplete.
 */
#include "spare/basics/TaskSequences.h"

#include <gtest/gtest.h>

using namespace Tasks;
using platform::ManagedRoutine;

namespace {

struct TaskSequencesTest : testing::Test {
  ManagedRoutine Say(char letter, int times) {
    for (int i = 0; i < times; ++i) {
      said += letter;
      // Yielding nothing ends the step, so each letter takes one.
      co_yield {};
    }
  }
  // Hands in another routine on the way.
  ManagedRoutine Ask(char letter) {
    said += letter;
    co_yield Say('?', 2);
    said += letter;
  }
  void Fill(TaskSet& set) {
    set.Add(Say('a', 2));
    set.Add(Ask('b'));
    set.Add(std::make_shared<FuncTask>([this] { said += 'f'; }));
    set.Add(std::make_shared<FuncTask>([] { throw std::runtime_error("a task that fails"); }));
    set.Add(Say('c', 3));
    set.onComplete.Add([this] { said += '.'; });
  }
  std::string Said() { return std::exchange(said, {}); }

  World world;
  std::string said;
};

TEST_F(TaskSequencesTest, OneAfterTheOther) {
  SerialTasks tasks;
  Fill(tasks);
  TaskRunner::RunSync(tasks.Run());
  EXPECT_EQ(Said(), "aab??bfccc.");
  TaskRunner::Instance().RunManaged(tasks.Run());
  tasks.Add(Say('d', 1));
  for (int i = 0; i < 5; ++i) world.Step(0.02);
  // The first run used its tasks up, so only "d" is said, though it was added after Run was
  // called. The onComplete listener stays.
  EXPECT_EQ(Said(), "d.");
}

TEST_F(TaskSequencesTest, EachInTurnWhileTheGameRuns) {
  ParallelTasks tasks;
  Fill(tasks);
  TaskRunner::Instance().RunManaged(tasks.Run());
  // Nothing happens in the first frame. The plain function and the failing task take no frame of
  // their own, so "f" and the first "c" come together.
  for (const char* soFar : {"", "a", "ab?", "ab?fc", "ab?fca"}) {
    world.Step(0.02);
    EXPECT_EQ(said, soFar);
  }
  for (int i = 0; i < 10; ++i) world.Step(0.02);
  EXPECT_EQ(Said(), "ab?fca?cbc.");
}

}  // namespace
