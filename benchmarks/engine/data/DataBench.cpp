/*
 * Times the JSON text of a small record in both directions, and preferences that hold 5000 such
 * records: a frame with and without a change, and opening the file.
 */
#include <filesystem>

#include "benchmarks/Bench.h"
#include "engine/core/World.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"

namespace {

// Like what the player reached in one level; there are thousands of them.
struct Record {
  int bestScore = 48250, starCount = 3;
  bool isClear = true, locked = false;
  int failCount = 2;
  bool isShowTutorial = false;
};
// The conversion to and from JSON can find only the members listed here, so a new field must be
// added to the list too.
BOOST_DESCRIBE_STRUCT(Record, (), (bestScore, starCount, isClear, locked, failCount, isShowTutorial))

void WriteRecord(benchmark::State& state) {
  const Record record;
  for (auto _ : state) benchmark::DoNotOptimize(engine::ToJsonText(record));
}
BENCHMARK(WriteRecord);

void ReadRecord(benchmark::State& state) {
  const std::string text = engine::ToJsonText(Record());
  for (auto _ : state) benchmark::DoNotOptimize(engine::FromJsonText<Record>(text));
}
BENCHMARK(ReadRecord);

struct Store {
  std::string folder = "/tmp/garden-bench", file = folder + "/preferences.db";
  Store() {
    // Clears what an interrupted run may have left, so the store starts empty.
    std::filesystem::remove_all(folder);
    engine::Preferences::Open(file);
    for (int level = 0; level < 5000; ++level)
      engine::Preferences::SetText("level" + std::to_string(level), engine::ToJsonText(Record()));
    // Writes the 5000 values now, so that the first timed frame does not have to.
    engine::Preferences::Save();
  }
  ~Store() {
    // Moves the preferences off the file before its folder is removed.
    engine::Preferences::Open();
    std::filesystem::remove_all(folder);
  }
};

// What a frame pays for lasting changes: one of 5000 values is new, or none.
void FrameWithPreferences(benchmark::State& state, bool isChanged, double limit) {
  const Store store;
  engine::World world;
  // The counter lives across iterations, so every changed frame stores a value that was not there
  // before.
  for (int coins = 0; auto _ : state) {
    if (isChanged) engine::Preferences::SetInt("coins", ++coins);
    world.Step(1 / 60.0);
  }
  AtMost(state, limit);
}
BENCHMARK_CAPTURE(FrameWithPreferences, Changed, true, 0.02)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FrameWithPreferences, Unchanged, false, 0.001)->Unit(benchmark::kMillisecond);

void Open5000Preferences(benchmark::State& state) {
  const Store store;
  for (auto _ : state) engine::Preferences::Open(store.file);
}
BENCHMARK(Open5000Preferences)->Unit(benchmark::kMillisecond);

}  // namespace
