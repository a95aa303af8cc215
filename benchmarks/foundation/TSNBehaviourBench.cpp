/*
 * Steps a world of 10,000 counting behaviours and holds each step to a time limit and all of them
 * together to no allocations.
 */
#include "benchmarks/Bench.h"
#include "foundation/TSNBehaviour.h"

namespace {

class Counter : public TSNBehaviour {
 public:
  int ticks = 0;
  void UpdateTick() override { ++ticks; }
};

void Tick10000Behaviours(benchmark::State& state) {
  World world;
  for (int i = 0; i < 10000; ++i) world.Make("object").Add<Counter>();
  // What the first step allocates stays out of the count.
  world.Step(0.01);
  const long before = Allocations();
  for (auto _ : state) world.Step(0.01);
  FigureAtMost(state, "allocations", static_cast<double>(Allocations() - before), 0);
  AtMost(state, 0.1);
}
BENCHMARK(Tick10000Behaviours)->Unit(benchmark::kMillisecond);

}  // namespace
