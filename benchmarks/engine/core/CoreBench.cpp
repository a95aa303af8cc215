/*
 * Measures the bare costs of the world's frame with 10000 ticking components or 2000 running
 * tweens, and of a routine that ends at once. The first two take one step before the loop, so that
 * first-frame work stays out of the figures.
 */
#include "benchmarks/Bench.h"
#include "engine/core/World.h"

using namespace engine;

namespace {

class Counter : public Component {
 public:
  int ticks = 0;
  void Tick() override { ++ticks; }
  Routine CoNothing() { co_return; }
};

void Tick10000Components(benchmark::State& state) {
  World world;
  for (int i = 0; i < 10000; ++i) world.Make("object").Add<Counter>();
  world.Step(0.01);
  const long before = Allocations();
  for (auto _ : state) world.Step(0.01);
  // The total over all iterations, not an average: a single allocation breaks the limit.
  FigureAtMost(state, "allocations", static_cast<double>(Allocations() - before), 0);
  AtMost(state, 0.1);
}
BENCHMARK(Tick10000Components)->Unit(benchmark::kMillisecond);

void Move2000Tweens(benchmark::State& state) {
  World world;
  for (int i = 0; i < 2000; ++i) MoveTo(&world.Make("object"), {1, 2, 3}, 1e6f);
  world.Step(0.001);
  for (auto _ : state) world.Step(0.001);
  AtMost(state, 0.05);
}
BENCHMARK(Move2000Tweens)->Unit(benchmark::kMillisecond);

void StartAndEndARoutine(benchmark::State& state) {
  World world;
  Counter& counter = world.Make("object").Add<Counter>();
  // The world is never stepped here, so only the call itself is timed.
  for (auto _ : state) benchmark::DoNotOptimize(counter.CoNothing());
  AtMost(state, 0.1);
}
BENCHMARK(StartAndEndARoutine)->Unit(benchmark::kMicrosecond);

}  // namespace
