/*
 * Times the planning of all reminders for a new, empty player record, which must be in place
 * before RegisterAlarm is called.
 */
#include "benchmarks/Bench.h"
#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "player/Root.h"
#include "reminders/SameAlarm.h"

// All of them, as the player leaves.
static void PlanReminders(benchmark::State& state) {
  engine::Preferences::Open();
  engine::World world;
  Root::SetStaticInstance(std::make_unique<Data::Root>());
  for (auto _ : state) SameAlarm::RegisterAlarm();
  AtMost(state, 0.2);
}
BENCHMARK(PlanReminders)->Unit(benchmark::kMillisecond);
