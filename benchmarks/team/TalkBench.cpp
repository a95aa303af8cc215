/*
 * Measures the team chat at its two ends: turning a long history from packet text into the list
 * for the screen, and a frame in which the connection is open but silent. For the second, a server
 * runs in a forked process and signals through a file that it is ready. The client then connects
 * and gets a thousand frames to settle before allocations and time are counted.
 */
#include <signal.h>
#include <unistd.h>

#include <filesystem>

#include "account/VantorHelper.h"
#include "benchmarks/Bench.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/data/ScratchFolder.h"
#include "engine/net/Http.h"
#include "foundation/TSNLogger.h"
#include "net/JsonPacketParser.h"
#include "team/ChatConverter.h"
#include "team/TeamDBController.h"
#include "tools/town/Town.h"

// A thousand lines, from the text that came to the list that a screen shows.
static void ReadHistory(benchmark::State& state) {
  engine::World world;
  std::vector<ChatLogData> lines;
  for (int i = 0; i < 1000; ++i)
    lines.push_back({._id = "c" + std::to_string(i),
                     .teamId = "team01",
                     .type = "n",
                     .userId = "p0012",
                     .userName = "Greta",
                     .context = "Corners first, that helps me"});
  // Written once, outside the loop: only reading is timed, from the packet through its first
  // argument to the history.
  const std::string text = JsonPacketParser::Write(SocketPacket::Event("chatlog", engine::ToJson(lines)));
  for (auto _ : state) {
    const auto packet = JsonPacketParser().Read(text);
    std::vector<ChatLogData> read;
    engine::FromJson(packet->arguments[0], read, {.skipBad = true});
    benchmark::DoNotOptimize(ToHistory(read, "team01"));
  }
  AtMost(state, 5);
}
BENCHMARK(ReadHistory)->Unit(benchmark::kMillisecond);

// The town lives in a process of its own: its work is not the game's.
static pid_t BeginTown(const std::string& folder) {
  // In the child fork returns 0, and in the parent the child's process id, which the caller needs
  // to end it.
  const pid_t town = fork();
  if (town == 0) {
    const town::Town open;
    open.WriteSettings(folder);
    // Written after the settings: the parent waits for this file and must find the settings
    // complete.
    engine::Files::Write(folder + "/ready", "");
    // Keeps the child, and with it the town, alive here, so it never goes on into the benchmark.
    pause();
  }
  while (!std::filesystem::exists(folder + "/ready")) usleep(1000);
  return town;
}

// Nothing is said, but the line is open.
static void SilentFrame(benchmark::State& state) {
  const engine::ScratchFolder folder;
  // Forked before this benchmark makes its world and connection, so the child inherits neither.
  const pid_t town = BeginTown(folder.Path());
  engine::Resources::Open("assets", folder.Path());
  engine::SetReachability(engine::Reachability::Local);
  engine::Preferences::Open();
  TSNLogger::SetCurrentLogLevel(LogLevel::Silent);
  engine::World world;
  world.clock.GoLive();
  VantorHelper::Init();
  TeamDBController& team = TeamDBController::Instance();
  team.Initialize(std::make_unique<Corlet>());
  // Until it has moved to its WebSocket, and all is known.
  for (int frame = 0; frame < 1000; ++frame) world.StepLive(), usleep(1000);
  if (!team.IsSocketConnected()) state.SkipWithError("there is no connection");
  const long before = Allocations();
  for (auto _ : state) world.StepLive();
  // The average per frame, so the limit does not depend on the number of iterations.
  FigureAtMost(state, "allocations",
               static_cast<double>(Allocations() - before) / static_cast<double>(state.iterations()), 0);
  AtMost(state, 0.01);
  // The child waits in pause and would not end by itself.
  kill(town, SIGKILL);
}
BENCHMARK(SilentFrame)->Unit(benchmark::kMillisecond)->Iterations(20000);
