#include "benchmarks/Lobby.h"
#include "debug/DebugRoom.h"
#include "platform/Profile.h"

// What the closed panel and the hot keys add to a frame of an otherwise empty game.
static void ClosedTweakboard(benchmark::State& state) {
  World world;
  OpenDrawings();
  RegisterClasses();
  RegisterDebug();
  engine::Layout::Begin();
  Profile::SetEnableCheat(true);
  StartDebug();
  Profile::SetUserLv(Profile::DEFAULT_USER_LV);
  for (int i = 0; i < 100; ++i) world.Step(1.0 / 60);
  const long before = Allocations();
  for (auto _ : state) world.Step(1.0 / 60);
  AtMost(state, 1000);
  FigureAtMost(state, "allocations in a frame",
               static_cast<double>(Allocations() - before) / static_cast<double>(state.iterations()), 0.01);
}
BENCHMARK(ClosedTweakboard);
