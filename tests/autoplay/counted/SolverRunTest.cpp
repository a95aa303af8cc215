/*
 * Plays real levels and compares the rows of results as text: watched in the game at several
 * speeds, and unseen by worker processes. PlayAll starts a run, steps the world until it ends and
 * returns the rows. Watched and Counted each bring a world of their own, so one has to be gone
 * before the other is made. The last test stops runs during loading and checks where the game ends
 * up.
 */
#include <signal.h>

#include <cstdlib>
#include <fstream>

#include "autoplay/AutoplayRoom.h"
#include "autoplay/SameHeuristicAgent.h"
#include "autoplay/SolverManager.h"
#include "autoplay/counted/CountedSolverHandler.h"
#include "tests/SceneTest.h"
#include "utilities/Collections.h"

namespace {

struct Rows : ISolverLogHandler {
  std::string rows;
  std::function<void()> afterEach;
  void OnEndGame(const IBaseSheetData& result) override {
    rows += utility::Join(result.GetValue(), ",") + "\n";
    // Called in the middle of a run, after each row; a test uses it to disturb the run.
    if (afterEach) afterEach();
  }
};

std::string PlayAll(World& world, const SolverSetting& setting, std::function<void()> afterEach = {}) {
  SolverManager& run = SolverManager::Instance();
  const auto log = std::make_shared<Rows>();
  log->afterEach = std::move(afterEach);
  run.SetSolverLogHandler(log);
  run.StartSolver(setting);
  // The limit only keeps a run that hangs from hanging the tests; the check after it then reports
  // it.
  for (int pictures = 0; run.IsActive() && pictures < 1'000'000; ++pictures) world.StepShown(1.0 / 60);
  EXPECT_FALSE(run.IsActive());
  return log->rows;
}

// The game in its lobby, for tests that need it only for a while.
struct Watched : SceneTest {
  Watched() : SceneTest("OutgameV2") { StartAutoplay(); }
  // Needed because a test without a body is abstract, and this one is made as a plain local
  // object.
  void TestBody() override {}

  std::string PlayAt(float speed, const SolverSetting& setting) {
    world.clock.timeScale = speed;
    const std::string rows = PlayAll(world, setting);
    // A run must leave the clock at normal speed, whatever it was started with.
    EXPECT_EQ(world.clock.timeScale, 1);
    return rows;
  }
  std::string SceneAfter(double seconds) {
    Run(seconds);
    return Stack().CurrentSceneName();
  }
};

// A board that nobody sees, beside nothing else.
struct Counted {
  World world;
  explicit Counted(int workers) {
    OpenDrawings();
    SolverManager::Instance().SetSolverHandler(std::make_shared<CountedSolverHandler>(200, workers, 1));
  }
};

// Short levels; in the last, icons fly that draw from the game's chance. Level 900 is none. GARDEN_LEVELS=all takes
// all.
TEST(SolverRun, APlayIsTheSameWatchedAtAnySpeedAndUnseen) {
  const std::string levels = std::getenv("GARDEN_LEVELS") ? "1-200" : "1,900,164";
  const SolverSetting setting{.levels = levels, .playCount = 2, .allowedMoveMultiplier = 2};
  std::string rows;
  {
    Watched game;
    rows = game.PlayAt(1, setting);
    // Two playable levels, twice each, make the four rows; 900 adds none. "At least" leaves room
    // for the longer list.
    EXPECT_GE(std::ranges::count(rows, '\n'), 4);
    EXPECT_EQ(game.PlayAt(15, setting), rows);
    EXPECT_EQ(game.PlayAt(100, setting), rows);
  }
  Counted unseen(2);
  EXPECT_EQ(PlayAll(unseen.world, setting), rows);
}

TEST(SolverRun, RowsDoNotDependOnTheWorkers) {
  const SolverSetting setting{.levels = "1,161,1", .playCount = 5, .allowedMoveMultiplier = 3};
  std::string rows;
  {
    Counted alone(1);
    rows = PlayAll(alone.world, setting);
    // Level 1 is in the list twice, so there are three entries of five plays each.
    EXPECT_EQ(std::ranges::count(rows, '\n'), 15);
  }
  Counted several(3);
  int killed = 0;
  // Kills the first child process after the first row it can, and only once. The plays that the
  // process had in hand must be made again with the same results, in the same places.
  const auto killOne = [&killed] {
    // Lists the children of the calling thread only, so the workers must have been started from
    // the thread that steps the world.
    std::ifstream children("/proc/thread-self/children");
    if (int process = 0; killed == 0 && children >> process) killed = kill(process, SIGKILL) == 0 ? process : 0;
  };
  EXPECT_EQ(PlayAll(several.world, setting, killOne), rows);
  // Without this the test would pass even if no worker had been found to kill.
  EXPECT_GT(killed, 0);
}

TEST(SolverRun, TheNextOneMayBeginWhileTheLastStillLoads) {
  Watched game;
  SolverManager& run = SolverManager::Instance();
  run.StartSolver({.levels = "2"});
  game.SceneAfter(0.5);
  // Half a second in, level 2 is still on its way. Its late arrival must not add a row or disturb
  // the run of level 1 that begins next.
  run.StopSolver();
  const std::string rows = game.PlayAt(15, {.levels = "1"});
  EXPECT_EQ(std::ranges::count(rows, '\n'), 1);
  EXPECT_TRUE(rows.starts_with("1,"));
  EXPECT_EQ(game.SceneAfter(3), "OutgameV2");

  // And nobody is left on a play screen without a level.
  run.StartSolver({.levels = "2"});
  game.SceneAfter(0.5);
  run.StopSolver();
  // With no second run to take over, the stopped one has to find the way back to the lobby itself.
  EXPECT_EQ(game.SceneAfter(5), "OutgameV2");
}

}  // namespace
