/*
 * Measures two costs of a full board of one colour: finding the group that covers it, and filling
 * it after every block is gone. FullBoard lays out the cells, refills them and steps the world
 * until nothing moves, so both benchmarks start from a board at rest.
 */
#include "benchmarks/Bench.h"
#include "puzzle/board/BlockGrid.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/LevelData.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/Views.h"
#include "tests/Assets.h"

namespace {

const bool isReady = [] {
  RegisterViews();
  OpenDrawings();
  return true;
}();

// As large as the window, and all of one colour.
struct FullBoard {
  // Declared before the grid, because members are initialised in this order and the grid is made
  // in this world.
  World world;
  BlockGrid& grid = world.Make("board").Add<BlockGrid>();
  const std::vector<int> blue = {1, 0, 0, 0, 0, 0};
  const Data::LevelData level;
  std::vector<int> countdowns;

  FullBoard() {
    Coordinate::Now().width = 9;
    Coordinate::Now().height = 11;
    grid.Init();
    grid.currentPositionX = 4;
    grid.currentPositionY = 5;
    for (const Point cell : grid.Layers().Cells()) {
      grid.CreateDirection(cell, {+DirectionType::DOWN, cell.y == 10 ? +DirectionType::DOWN : 0});
      grid.CreateLayer(cell, {}, false);
    }
    // Follows the loop that gives each cell its direction and layer, and precedes the first
    // refill.
    grid.SetOrderMoveAndSinkerHolePoints();
    Refill();
    Rest();
  }

  void Refill() { grid.SetRemainMoveBlockPoint(&grid.Object(), blue, countdowns, level, {}); }
  void Rest() {
    while (grid.IsMovingBlock()) world.Step(1.0 / 60);
  }
};

void FindAGroupOf99(benchmark::State& state) {
  FullBoard board;
  // The middle of 9 by 11 cells; with one colour everywhere the group is all 99.
  const Ref<BlockHandler> middle = board.grid.Blocks()[{4, 5}];
  for (auto _ : state) benchmark::DoNotOptimize(board.grid.GetNormalMatchBlock(middle));
  AtMost(state, 4);
}
BENCHMARK(FindAGroupOf99)->Unit(benchmark::kMicrosecond);

void RefillAnEmptyBoard(benchmark::State& state) {
  FullBoard board;
  for (auto _ : state) {
    state.PauseTiming();
    for (const Point cell : board.grid.Blocks().Cells()) board.grid.BlockDestroy(cell);
    // One step between destroying and refilling, outside the timed part.
    board.world.Step(1.0 / 60);
    state.ResumeTiming();
    board.Refill();
    state.PauseTiming();
    board.Rest();
    state.ResumeTiming();
  }
  AtMost(state, 0.5);
}
BENCHMARK(RefillAnEmptyBoard)->Unit(benchmark::kMillisecond);

}  // namespace
