/*
 * Times the work behind the level editor and the check of the whole level folder. A stroke
 * recolours a level, judges it and writes it as text; the other benchmark judges every level from
 * the first to the folder's count.
 */
#include <filesystem>
#include <fstream>
#include <iterator>

#include "benchmarks/Bench.h"
#include "puzzle/level/LevelFolder.h"
#include "puzzle/level/LevelText.h"

// What a stroke costs whoever draws a level: 99 cells change, the level is judged, and its draft is written.
static void AStrokeOver99Cells(benchmark::State& state) {
  std::ifstream file("assets/levels/80.json");
  std::string text{std::istreambuf_iterator<char>(file), {}};
  Data::LevelGameData level = ReadLevelText(text);
  // The lists below hold 99 entries, which must match 9 times 11.
  level.width = 9, level.height = 11;
  level.layerInfo.assign(99, {});
  int stroke = 0;
  for (auto _ : state) {
    // Alternates between 2 and 1, so every stroke really changes the cells.
    const int color = 1 + ++stroke % 2;
    level.blockInfo.assign(99, BlockInfo(+BlockType::NORMAL, 0, 0, color));
    benchmark::DoNotOptimize(JudgeLevel(level));
    // The text just written is the base for the next stroke.
    text = WriteLevelText(level, text);
  }
  AtMost(state, 1);
}
BENCHMARK(AStrokeOver99Cells)->Unit(benchmark::kMillisecond);

static void AllLevelsJudged(benchmark::State& state) {
  const LevelFolder folder(std::filesystem::absolute("assets/levels"));
  for (auto _ : state) benchmark::DoNotOptimize(JudgeLevels(folder, 0, folder.Count()));
  AtMost(state, 50);
}
BENCHMARK(AllLevelsJudged)->Unit(benchmark::kMillisecond);
