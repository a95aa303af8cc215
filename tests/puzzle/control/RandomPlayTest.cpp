/*
 * Plays ready and random levels with random taps and boosters, one seed after another, until
 * enough game time has passed. RandomPlayer makes the choices and owns the PlayedLevel they act
 * on. The test alternates one act with a short stretch of play and watches for a board that stops
 * taking taps. A level that was not left early must show exactly one end.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/controls/Input.h"
#include "engine/core/Guard.h"
#include "tests/puzzle/control/PlayedLevel.h"
#include "tests/puzzle/control/RandomLevel.h"

namespace {

// A player without a plan: taps anywhere, presses every booster, continues, skips and starts again in the middle of
// everything.
class RandomPlayer {
 public:
  // The player's choices and the game's own draws both start from the seed, so a failing seed can
  // be played again.
  explicit RandomPlayer(std::uint32_t seed) : random_(seed) { game.world.random.Seed(seed); }

  PlayedLevel game;

  bool Rolls(int sides) { return random_.Range(0, sides) == 0; }

  void Begin() {
    BoosterSlots boosters;
    for (BoosterType& slot : boosters) slot = BoosterType(random_.Range(0, 4));
    if (Rolls(3))
      game.BeginStage(random_.Range(0, 200), boosters, Rolls(2), random_.Range(0, 4));
    else
      game.Begin(RandomLevel(random_), boosters, Rolls(2), random_.Range(0, 4));
    continues_ = 0;
  }

  void Act() {
    const Point cell{random_.Range(0, game.level.width), random_.Range(0, game.level.height)};
    if (Rolls(3))
      game.TapBest();
    else if (const Ref<BlockHandler> block = game.ctrl->grid->Blocks()[cell])
      game.ctrl->TouchDownBlock(block);
    if (Rolls(30)) game.ctrl->UseItemDrill();
    if (Rolls(30)) game.ctrl->UseItemCol();
    if (Rolls(30)) game.ctrl->UseItemRow();
    if (Rolls(60)) game.ctrl->UseItemShuffle();
    if (Rolls(20)) engine::Input::Current().Tap({});
  }

  // As the play screen does it.
  bool Continues() {
    if (game.Count("clear") > 0 || Rolls(2)) return false;
    game.ctrl->SetRetryReward(++continues_);
    if (game.Count("fail 0") > 0) game.ctrl->AddMove(continues_, 5);
    // Ends heard before a continue are forgotten, so the final count sees only what comes after
    // it.
    game.heard.clear();
    game.ctrl->CoChangeContinueBlock();
    return true;
  }

  bool Leaves() { return Rolls(400); }
  float Pause() { return random_.Range(0.0f, 0.6f); }

 private:
  engine::Random random_;
  int continues_ = 0;
};

// GARDEN_RANDOM_MINUTES lets it play longer.
TEST(RandomPlay, EndsEachLevelOnceAndNeverHangs) {
  const char* minutes = std::getenv("GARDEN_RANDOM_MINUTES");
  const double length = 60 * (minutes ? std::atof(minutes) : 4);
  const int caught = engine::CaughtCount();
  double played = 0;
  // Length is game time, not real time: 4 minutes are 240 seconds on the worlds' clocks, summed
  // over the seeds.
  for (std::uint32_t seed = 1; played < length; ++seed) {
    RandomPlayer player(seed);
    PlayedLevel& game = player.game;
    const auto now = [&game] { return game.world.clock.GameSeconds(); };
    for (int i = 0; i < 5; ++i) {
      player.Begin();
      const std::string where = fmt::format("seed {}, level {}\n{}", seed, i, game.Picture());
      double lastFree = now();
      while (!player.Leaves() && (!game.IsOver() || player.Continues())) {
        player.Act();
        game.Play(player.Pause());
        if (!game.ctrl->IsTouchBlocker() && game.ctrl->grid->CheckValid()) lastFree = now();
        // A long cascade may block taps for a while, but not for 60 game seconds in a row.
        ASSERT_LT(now() - lastFree, 60) << "no tap is taken any more, " << where << '\n' << game.Picture();
      }
      ASSERT_EQ(engine::CaughtCount(), caught) << where;
      if (!game.IsOver()) continue;
      // Five more seconds give a late second end time to show up in the count.
      game.Play(5);
      ASSERT_EQ(game.Count("clear") + game.Count("fail 0") + game.Count("fail 2"), 1) << where;
    }
    played += now();
  }
}

}  // namespace
