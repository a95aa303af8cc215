#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>

#include "engine/core/Guard.h"
#include "puzzle/level/LevelGameDataLoader.h"
#include "tests/puzzle/control/PlayedLevel.h"

namespace {

constexpr int levelCount = 200;

// The hard levels always, and of the others every tenth, each day another. GARDEN_LEVELS=all takes all of them.
std::vector<int> LevelsOfTheDay() {
  const bool wantsAll = std::getenv("GARDEN_LEVELS") != nullptr;
  const auto day = std::chrono::floor<std::chrono::days>(std::chrono::system_clock::now()).time_since_epoch().count();
  std::vector<int> levels;
  for (int stage = 0; stage < levelCount; ++stage)
    if (wantsAll || (stage + day) % 10 == 0 || Data::LevelGameDataLoader::LoadLevelGameData(stage)->isHardLevel)
      levels.push_back(stage);
  return levels;
}

// A simple player takes each of the game's levels to one end, and to one only.
TEST(Levels, EndOnce) {
  for (const int stage : LevelsOfTheDay()) {
    const int caught = engine::CaughtCount();
    PlayedLevel game;
    game.BeginStage(stage);
    for (int taps = 0; !game.IsOver() && taps < 100; ++taps)
      ASSERT_TRUE(game.TapBest() && game.Settle()) << "stage " << stage << '\n' << game.Picture();
    game.Play(3);
    EXPECT_EQ(game.Count("clear") + game.Count("fail 0") + game.Count("fail 2"), 1) << "stage " << stage;
    EXPECT_EQ(engine::CaughtCount(), caught) << "stage " << stage;
  }
}

TEST(Levels, CanBeWon) {
  for (const int stage : LevelsOfTheDay()) {
    bool isWon = false;
    for (unsigned seed = 1; seed <= 50 && !isWon; ++seed) {
      PlayedLevel game;
      game.world.random.Seed(seed);
      game.BeginStage(stage);
      while (!game.IsOver()) ASSERT_TRUE(game.TapBest() && game.Settle()) << "stage " << stage << ", seed " << seed;
      isWon = game.Count("clear") > 0;
    }
    EXPECT_TRUE(isWon) << "stage " << stage;
  }
}

}  // namespace
