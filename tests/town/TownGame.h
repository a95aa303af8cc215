#pragma once

#include <gtest/gtest.h>

#include "engine/data/Resources.h"
#include "engine/net/Http.h"
#include "foundation/Host.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "tools/town/Town.h"

// A game whose settings lead to a town of its own. The device's clock shows 2026-08-15 12:00, and so does the town's.
class TownGame : public testing::Test {
 protected:
  // Several on one file live in one town.
  explicit TownGame(const std::string& database = ":memory:") : town(database) {
    town.WriteSettings(settings.Path());
    engine::Resources::Open("assets", settings.Path());
    engine::SetReachability(engine::Reachability::Local);
    world.clock.SetUtc(noon.ticks);
    town.SetTime(noon);
  }
  ~TownGame() override {
    engine::SetReachability({});
    engine::Resources::Open("assets");
  }

  // Time passes for both.
  void Step() {
    town.Step(0.1);
    world.Step(0.1);
  }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.1) Step();
  }
  // Lets time pass until it has happened.
  void WaitFor(const std::function<bool()>& happened) {
    for (int frame = 0; frame < 600 && !happened(); ++frame) Step();
    EXPECT_TRUE(happened());
  }
  // Lets time pass until it has ended.
  template <class T>
  T Finish(Task<T> task) {
    for (int frame = 0; frame < 600 && !task.IsDone(); ++frame) Step();
    EXPECT_TRUE(task.IsDone());
    return task.await_resume();
  }

  const engine::Date noon{2026, 8, 15, 12};
  const TemporaryFolder settings;
  town::Town town;
  World world;
};
