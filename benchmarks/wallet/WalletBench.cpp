/*
 * Times one coin's gain together with the world step after it, on a preferences file in a
 * temporary folder.
 */
#include <filesystem>

#include "benchmarks/Bench.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "wallet/Wallet.h"

// A coin more, and the frame that keeps it.
static void GainInAFrame(benchmark::State& state) {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "garden-bench";
  std::filesystem::remove_all(folder);
  engine::Files::SetFolder(folder);
  engine::Preferences::Open(folder / "preferences.db");
  {
    // The world has its own block so that it is destroyed before the preferences are reopened and
    // the folder is removed.
    engine::World world;
    for (auto _ : state) {
      Wallet::Gain("lumicoin", 1);
      world.Step(1 / 60.0);
    }
  }
  engine::Preferences::Open();
  std::filesystem::remove_all(folder);
  AtMost(state, 0.03);
}
BENCHMARK(GainInAFrame)->Unit(benchmark::kMillisecond);
