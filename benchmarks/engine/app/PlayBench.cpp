#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <map>
#include <utility>

#include "benchmarks/Bench.h"
#include "engine/core/World.h"
#include "engine/draw/Renderer.h"

enum class Player { New, Last };

// Starts the real program as ./run does, but for a player who has agreed to the terms, plays without a display, and
// reads what it says that this cost.
static std::map<std::string, double> Play(const std::string& options, Player who = Player::New) {
  const auto game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../game";
  const auto player = std::filesystem::temp_directory_path() / "garden-new-player";
  if (who == Player::New) std::filesystem::remove_all(player);
  const std::string command =
      "XDG_DATA_HOME='" + player.string() + "' '" + game.string() + "' --profile TOS_Agreed=yes --figures " + options;
  std::map<std::string, double> figures;
  FILE* output = popen(command.c_str(), "r");
  char name[64];
  double value = 0;
  while (output && std::fscanf(output, " %63[^\t] %lf %*s", name, &value) == 2) figures[name] = value;
  if (output) pclose(output);
  return figures;
}

static const std::string nineLevelsWon = [] {
  std::string options;
  for (int level = 0; level < 9; ++level)
    options += " --profile 'levelData." + std::to_string(level) + "={\"isClear\":true}'";
  return options;
}();

// Through the gate into the first level: two pinwheels that clear most of its board, the ribbon, and the bonus.
static constexpr const char* cascades =
    "--frames 1860 --size 1080x1920 --tap 540,1660@3 --tap 864,710@8 --tap 540,1080@9.5 --tap 218,712@10.6 "
    "--tap 218,712@12.2 --tap 858,1350@16 --tap 858,1350@17.6 --tap 430,1342@21 --tap 645,1236@22.6";

// The seconds until a window without a game has its first picture. Nearly all of them go to the graphics driver, and
// the game can be no quicker.
static double BareWindow() {
  const auto begin = std::chrono::steady_clock::now();
  const pid_t program = fork();  // a driver starts only once in each
  if (program == 0) {
    engine::World world;
    engine::Renderer::Current().OpenUnseen({1080, 1920});
    engine::Renderer::Current().Draw();
    engine::Renderer::Current().Finish();
    _exit(0);
  }
  waitpid(program, nullptr, 0);
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

static void TheGame(benchmark::State& state) {
  static constexpr const char* start = "--frames 1 --size 1080x1920";
  Play(start);
  for (auto _ : state) {
    // Whatever else the machine does only makes a start longer.
    double firstFrame = INFINITY, window = INFINITY;
    for (int again = 0; again < 3; ++again) {
      firstFrame = std::min(firstFrame, Play(start, Player::Last)["first frame"]);
      window = std::min(window, BareWindow());
    }
    auto figures = Play(cascades);
    if (figures.empty()) return state.SkipWithError("the game did not play");
    Figure(state, "first frame, s", firstFrame);
    FigureAtMost(state, "first frame, times a bare window's", firstFrame / window, 2);
    FigureAtMost(state, "frame, ms", figures["frame"], 12);
    FigureAtMost(state, "frame without drawing, ms", figures["frame without drawing"], 1);
    FigureAtMost(state, "memory, MB", figures["memory"], 10);
  }
}
BENCHMARK(TheGame)->Iterations(1)->Unit(benchmark::kSecond);

// A phone whose player looks away draws nothing: what adorns the screen has come to rest after some seconds.
static void AMinuteAtRest(benchmark::State& state) {
  for (auto _ : state) {
    const double start = Play("--frames 4500 --size 1080x1920")["shown"];
    const double lobby = Play("--frames 4500 --size 1080x1920 --tap 540,1692@3" + nineLevelsWon)["shown"];
    if (start == 0 || lobby == 0) return state.SkipWithError("the game did not play");
    FigureAtMost(state, "pictures of the start screen", start, 1200);
    FigureAtMost(state, "pictures of the lobby", lobby, 1800);
  }
}
BENCHMARK(AMinuteAtRest)->Iterations(1)->Unit(benchmark::kSecond);

// Two minutes of a player who has won nine levels: the lobby, the tenth level until it is given up, the lobby's other
// pages, and the level again.
static std::string TwoMinutes() {
  std::string script =
      "--frames 7200 --size 1080x1920 --tap 540,1692@3 --tap 540,1602@6 --tap 540,1282@8 "
      "--back 50 --tap 840,1263@51 --tap 540,1262@52 --tap 980,297@55 "
      "--drag 900,1050,150,1050@60 --drag 150,1050,900,1050@63 "
      "--tap 540,1602@66 --tap 540,1282@68.5 --tap 540,1288@71" +
      nineLevelsWon;
  // Blocks that make a bomb, the bomb, and some more all over the board.
  for (const int begin : {16, 80})
    for (int tap = 0; tap < 12; ++tap)
      script += " --tap " + std::to_string(tap < 2 ? 646 : 120 + 240 * (tap % 4)) + "," +
                std::to_string(tap < 2 ? 1230 : 560 + 180 * (tap % 5)) + "@" + std::to_string(begin + 2 * tap);
  return script;
}

static void TheSlowestFrame(benchmark::State& state) {
  // When a loading picture stands: before the first screen, and on the ways into the level and out of it.
  static constexpr std::pair<int, int> loadings[]{{0, 4}, {8, 10}, {55, 57}, {71, 73}};
  for (auto _ : state) {
    double inPlay = 0, whileLoading = 0;
    // Whatever else the machine does holds up a frame of one play, but hardly the same one of the next.
    const auto first = Play(TwoMinutes()), again = Play(TwoMinutes());
    if (first.size() != again.size()) return state.SkipWithError("the game did not play to its end");
    for (const auto& [name, once] : first) {
      const double milliseconds = std::min(once, again.at(name));
      int second = 0;
      if (std::sscanf(name.c_str(), "second %d", &second) != 1) continue;
      const bool isLoading = std::ranges::any_of(
          loadings, [&](const auto& span) { return span.first <= second && second <= span.second; });
      double& slowest = isLoading ? whileLoading : inPlay;
      slowest = std::max(slowest, milliseconds);
    }
    if (inPlay == 0) return state.SkipWithError("the game did not play");
    FigureAtMost(state, "in play, ms", inPlay, 16);
    FigureAtMost(state, "under a loading picture, ms", whileLoading, 30);
  }
}
BENCHMARK(TheSlowestFrame)->Iterations(1)->Unit(benchmark::kSecond);
