#include <ctime>

#include "autoplay/counted/CountedPlay.h"
#include "benchmarks/Bench.h"
#include "puzzle/level/LevelGameDataLoader.h"
#include "tests/Assets.h"

namespace {

// Of this core alone, whatever else the machine does.
double WorkedSeconds() {
  timespec worked;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &worked);
  return static_cast<double>(worked.tv_sec) + static_cast<double>(worked.tv_nsec) * 1e-9;
}

// All levels once, by the best player, with so many moves that most are won.
void BM_AllLevelsUnseen(benchmark::State& state) {
  OpenDrawings();
  double gameSeconds = 0;
  const double begin = WorkedSeconds();
  for (auto _ : state)
    for (int level = 1; level <= 200; ++level) {
      const Data::LevelGameData data = Data::LevelGameDataLoader::LoadLevelGameData(level - 1).value();
      gameSeconds += PlayUnseen(data, {.level = level, .moves = 3 * data.touchLimit}).gameSeconds;
    }
  FigureAtLeast(state, "game seconds in one", gameSeconds / (WorkedSeconds() - begin), 2500);
}
BENCHMARK(BM_AllLevelsUnseen)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
