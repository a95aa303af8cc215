/*
 * Counts the allocations of idle frames on a canvas whose list is 800 high and its content 4000,
 * so that there is something to scroll. Ten steps go by before counting starts.
 */
#include "benchmarks/Bench.h"
#include "engine/controls/Pointer.h"
#include "engine/controls/ScrollView.h"
#include "engine/core/World.h"
#include "engine/draw/Canvas.h"

using namespace engine;

// A screen with a list that nobody touches.
static void IdleControls(benchmark::State& state) {
  World world;
  Pointer::Current();
  SceneObject& canvas = world.Make("canvas");
  canvas.Add<Canvas>();
  SceneObject& list = world.Make("list", &canvas);
  list.MakeRect().SetSize({600, 800});
  SceneObject& content = world.Make("content", &list);
  content.MakeRect().SetSize({600, 4000});
  list.Add<ScrollView>().content = &content;
  for (int i = 0; i < 10; ++i) world.Step(0.1);
  const long before = Allocations();
  for (auto _ : state) world.Step(1.0 / 60);
  // An average: 1000 frames may allocate 10 times in all.
  FigureAtMost(state, "allocations in a frame",
               static_cast<double>(Allocations() - before) / static_cast<double>(state.iterations()), 0.01);
}
BENCHMARK(IdleControls);
