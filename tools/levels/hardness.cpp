// Tells how hard the levels are: three players try each with many seeds. One takes the best tap, one any tap out of the
// better half, and one tosses a coin between the two. Moves, points and stars are those of the last.
//
//   level_hardness [FIRST LAST [TRIES [MOVES]]]      with so many moves instead of the levels' own

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "foundation/Debugger.h"
#include "tests/puzzle/control/PlayedLevel.h"

namespace {

struct Wins {
  std::vector<int> moves, points;
  int stars[4] = {};
};

// Of sorted values, the one that so many percent do not exceed.
int Percentile(const std::vector<int>& values, int percent) {
  return values.empty() ? 0 : values[(values.size() - 1) * static_cast<std::size_t>(percent) / 100];
}

// `casual` of two taps are taken without much thought.
Wins Try(int stage, int tries, int moves, int casual) {
  Wins wins;
  for (int seed = 1; seed <= tries; ++seed) {
    PlayedLevel game;
    engine::Random coin(static_cast<std::uint32_t>(seed));
    game.world.random.Seed(static_cast<std::uint32_t>(seed));
    game.BeginStage(stage);
    if (moves > 0) game.ctrl->touchLimit = moves;
    const auto tap = [&] { return coin.Range(0, 2) < casual ? game.TapCasually(coin) : game.TapBest(); };
    while (!game.IsOver() && tap() && game.Settle()) {
    }
    if (game.Count("clear") == 0) continue;
    wins.moves.push_back(game.score.touchCount);
    wins.points.push_back(game.score.score);
    ++wins.stars[std::clamp(game.score.star, 0, 3)];
  }
  std::ranges::sort(wins.moves);
  std::ranges::sort(wins.points);
  return wins;
}

void Tell(int stage, int tries, int moves) {
  const Wins best = Try(stage, tries, moves, 0), half = Try(stage, tries, moves, 1),
             casual = Try(stage, tries, moves, 2);
  const auto share = [&](const Wins& wins) { return static_cast<int>(wins.moves.size()) * 100 / tries; };
  fmt::print("level {:3}: won {:3} {:3} {:3} %, moves {:2} {:2} {:2}, points {:5} {:5} {:5}, stars {} {} {}\n",
             stage + 1, share(best), share(half), share(casual), Percentile(half.moves, 10), Percentile(half.moves, 50),
             Percentile(half.moves, 90), Percentile(half.points, 20), Percentile(half.points, 50),
             Percentile(half.points, 80), half.stars[1], half.stars[2], half.stars[3]);
}

}  // namespace

int main(int count, char** words) {
  Debugger::SetEnableLocalLog(false);  // nothing but the figures
  const auto word = [&](int index, int otherwise) { return index < count ? std::atoi(words[index]) : otherwise; };
  for (int level = word(1, 1); level <= word(2, 200); ++level) Tell(level - 1, word(3, 50), word(4, 0));
}
