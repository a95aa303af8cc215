#include <ctime>

#include "benchmarks/Bench.h"
#include "puzzle/views/PuzzleMission.h"
#include "tests/puzzle/control/PlayedLevel.h"

// What a level costs without being drawn, in frames of 1/60 s on one core.

namespace {

constexpr double frame = 1.0 / 60;

// Of this core alone, whatever else the machine does.
double WorkedSeconds() {
  timespec worked;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &worked);
  return static_cast<double>(worked.tv_sec) + static_cast<double>(worked.tv_nsec) * 1e-9;
}

// Somebody who taps a group each second and never reaches the goal.
void BM_LevelInPlay(benchmark::State& state) {
  PlayedLevel game;
  game.Begin(R"("touchLimit": 1000000, "board": [".........", ".........", ".........", ".........", ".........",
                                                  ".........", ".........", ".........", "........."])");
  engine::Random random;
  double gameSeconds = 0;
  const double begin = WorkedSeconds();
  for (auto _ : state) {
    for (int tries = 0; tries < 20; ++tries) {
      const Point cell{random.Range(0, 9), random.Range(0, 9)};
      if (!game.ctrl->IsValidMLPoint(cell)) continue;
      game.ctrl->MLTouch(cell);
      break;
    }
    for (int i = 0; i < 60; ++i) game.world.Step(frame);
    gameSeconds += 1;
  }
  FigureAtLeast(state, "game seconds in one", gameSeconds / (WorkedSeconds() - begin), 8000);
}
BENCHMARK(BM_LevelInPlay)->Unit(benchmark::kMicrosecond);

// Two pinwheels take the whole board; then 81 new blocks come in.
void BM_WholeBoardBlast(benchmark::State& state) {
  PlayedLevel game;
  double worst = 0;
  for (auto _ : state) {
    game.Begin(R"("legend": { "@": { "kind": "POP", "color": "RED" } },
                  "board": [".........", ".........", ".........", ".........", "...@@....",
                            ".........", ".........", ".........", "........."])");
    game.Tap(3, 4);
    for (int i = 0; i < 8 * 60; ++i) {
      const double begin = WorkedSeconds();
      game.world.Step(frame);
      worst = std::max(worst, WorkedSeconds() - begin);
    }
  }
  FigureAtMost(state, "worst frame, ms", worst * 1000, 1);
}
BENCHMARK(BM_WholeBoardBlast)->Unit(benchmark::kMillisecond)->Iterations(20);

void BM_IdleFrame(benchmark::State& state) {
  PlayedLevel game;
  game.BeginStage(8);
  game.Play(3);
  long asked = 0;
  for (auto _ : state) {
    const long before = Allocations();
    game.world.Step(1e-9);  // no time for a hint
    asked += Allocations() - before;
  }
  FigureAtMost(state, "allocations", static_cast<double>(asked), 0);
}
BENCHMARK(BM_IdleFrame)->Unit(benchmark::kMicrosecond);

}  // namespace
