#include <cstdio>
#include <filesystem>
#include <map>

#include "benchmarks/Bench.h"

// Starts the real program as ./run does, but for a new player who has agreed to the terms, plays without a display, and
// reads what it says that this cost.
static std::map<std::string, double> Play(const std::string& options) {
  const auto game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../game";
  const auto player = std::filesystem::temp_directory_path() / "garden-new-player";
  std::filesystem::remove_all(player);
  const std::string command = "XDG_DATA_HOME='" + player.string() + "' '" +
                              game.string() + "' --profile TOS_Agreed=yes --figures " + options;
  std::map<std::string, double> figures;
  FILE* output = popen(command.c_str(), "r");
  char name[64];
  double value = 0;
  while (output && std::fscanf(output, " %63[^\t] %lf %*s", name, &value) == 2) figures[name] = value;
  if (output) pclose(output);
  return figures;
}

// Through the gate into the first level: two pinwheels that clear most of its board, the ribbon, and the bonus.
static constexpr const char* cascades =
    "--frames 1260 --size 1080x1920 --tap 540,1660@3 --tap 647,1133@6.8 --tap 647,1133@7.63 --tap 432,1341@9.3 "
    "--tap 432,1341@10.13 --tap 218,1341@13.47 --tap 218,1341@14.3 --tap 325,1341@16.8";

static void TheGame(benchmark::State& state) {
  for (auto _ : state) {
    auto figures = Play(cascades);
    if (figures.empty()) return state.SkipWithError("the game did not play");
    FigureAtMost(state, "first frame, s", figures["first frame"], 0.3);
    FigureAtMost(state, "frame, ms", figures["frame"], 12);
    FigureAtMost(state, "frame without drawing, ms", figures["frame without drawing"], 1);
    FigureAtMost(state, "memory, MB", figures["memory"], 150);
  }
}
BENCHMARK(TheGame)->Iterations(1)->Unit(benchmark::kSecond);
