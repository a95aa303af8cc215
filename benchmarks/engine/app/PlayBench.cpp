#include <cstdio>
#include <filesystem>
#include <map>

#include "benchmarks/Bench.h"

// Starts the real program as ./run does, plays without a display, and reads what it says that this cost.
static std::map<std::string, double> Play(const std::string& options) {
  const auto game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../game";
  const std::string command = "GLIBC_TUNABLES=glibc.malloc.hugetlb=1 '" + game.string() + "' --figures " + options;
  std::map<std::string, double> figures;
  FILE* output = popen(command.c_str(), "r");
  char name[64];
  double value = 0;
  while (output && std::fscanf(output, " %63[^\t] %lf %*s", name, &value) == 2) figures[name] = value;
  if (output) pclose(output);
  return figures;
}

static void TheGame(benchmark::State& state) {
  for (auto _ : state) {
    auto figures = Play("--frames 300 --size 1080x1920");
    if (figures.empty()) return state.SkipWithError("the game did not play");
    FigureAtMost(state, "first frame, s", figures["first frame"], 0.3);
    FigureAtMost(state, "frame, ms", figures["frame"], 12);
    FigureAtMost(state, "frame without drawing, ms", figures["frame without drawing"], 1);
    FigureAtMost(state, "memory, MB", figures["memory"], 150);
  }
}
BENCHMARK(TheGame)->Iterations(1)->Unit(benchmark::kSecond);
