#include <gtest/gtest.h>

#include "engine/core/Guard.h"
#include "tests/puzzle/control/PlayedLevel.h"

// A simple player takes each of the game's levels to one end, and to one only.
TEST(Levels, EndOnce) {
  int won = 0;
  for (int stage = 0; stage < 20; ++stage) {
    const int caught = engine::CaughtCount();
    PlayedLevel game;
    game.BeginStage(stage);
    for (int taps = 0; !game.IsOver() && taps < 100; ++taps)
      ASSERT_TRUE(game.TapBest() && game.Settle()) << "stage " << stage << '\n' << game.Picture();
    game.Play(3);
    won += game.Count("clear");
    EXPECT_EQ(game.Count("clear") + game.Count("fail 0") + game.Count("fail 2"), 1) << "stage " << stage;
    EXPECT_EQ(engine::CaughtCount(), caught) << "stage " << stage;
  }
  EXPECT_GE(won, 12);
}

// Each can be won, and from the fifth on each can be lost.
TEST(Levels, AreNeitherHopelessNorIdle) {
  for (int stage = 0; stage < 20; ++stage) {
    bool isWon = false, isLost = stage < 4;
    for (unsigned seed = 1; seed <= 50 && !(isWon && isLost); ++seed) {
      PlayedLevel game;
      game.world.random.Seed(seed);
      game.BeginStage(stage);
      while (!game.IsOver()) ASSERT_TRUE(game.TapBest() && game.Settle()) << "stage " << stage << ", seed " << seed;
      (game.Count("clear") ? isWon : isLost) = true;
    }
    EXPECT_TRUE(isWon) << "stage " << stage;
    EXPECT_TRUE(isLost) << "stage " << stage;
  }
}
