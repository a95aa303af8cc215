// Tells how hard the levels are: a simple player tries each with many seeds.
//
//   level_hardness [FIRST LAST [TRIES [MOVES]]]      with so many moves instead of the levels' own

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "tests/puzzle/control/PlayedLevel.h"

namespace {

// Of sorted values, the one that so many percent do not exceed.
int Percentile(const std::vector<int>& values, int percent) {
  return values.empty() ? 0 : values[(values.size() - 1) * static_cast<std::size_t>(percent) / 100];
}

void Try(int stage, int tries, int moves) {
  std::vector<int> spent, scores;
  int stars[4] = {};
  for (int seed = 1; seed <= tries; ++seed) {
    PlayedLevel game;
    game.world.random.Seed(static_cast<std::uint32_t>(seed));
    game.BeginStage(stage);
    if (moves > 0) game.ctrl->touchLimit = moves;
    while (!game.IsOver() && game.TapBest() && game.Settle()) {
    }
    if (game.Count("clear") == 0) continue;
    spent.push_back(game.score.touchCount);
    scores.push_back(game.score.score);
    ++stars[std::clamp(game.score.star, 0, 3)];
  }
  std::ranges::sort(spent);
  std::ranges::sort(scores);
  fmt::print("level {:2}: won {:3} %, moves {:2} {:2} {:2} {:2}, points {:5} {:5} {:5}, stars {} {} {}\n", stage + 1,
             spent.size() * 100 / static_cast<std::size_t>(tries), Percentile(spent, 10), Percentile(spent, 50),
             Percentile(spent, 90), Percentile(spent, 100), Percentile(scores, 20), Percentile(scores, 50),
             Percentile(scores, 80), stars[1], stars[2], stars[3]);
}

}  // namespace

int main(int count, char** words) {
  const auto word = [&](int index, int otherwise) { return index < count ? std::atoi(words[index]) : otherwise; };
  for (int level = word(1, 1); level <= word(2, 20); ++level) Try(level - 1, word(3, 50), word(4, 0));
}
