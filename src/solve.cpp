// Plays many levels many times, without a window, an account or a network, and tells how hard they are.

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <set>
#include <thread>

#include "autoplay/CustomSolverResult.h"
#include "autoplay/SolverManager.h"
#include "autoplay/counted/CountedSolverHandler.h"
#include "autoplay/counted/OrvikSolverEnvironmentArgumentHandler.h"
#include "autoplay/sheets/SolverWebRequest.h"
#include "engine/data/Resources.h"
#include "engine/device/Device.h"
#include "engine/draw/Sprite.h"
#include "foundation/Debugger.h"
#include "foundation/TSNLogger.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "puzzle/level/LevelFolder.h"

static constexpr const char* help = R"(./solve RunGroup=wave Levels=1-200 PlayCount=50 ExtraParameter=half

Plays each level so many times and prints a line for it:
  level  29  ##########..........  54 %   of 20 moves: 11 19 32   stars: 5500 11500 22000
That is the share of plays won within the level's own moves, then how many moves were enough for 10, 50 and 90 % of all
wins. The stars are the scores that 98, 75 and 37 % of the wins within the level's own moves reach: those of "half" are
the level's starCondition. Each play's row goes into a file in build/runs/RunGroup/.

The road runs in waves. For "half", the first level of each ten, and each that brings something new, is won in 75 to
85 % of its plays, most others in 65 to 75 %, the fifth in 60 to 68 %, and the last, which is marked hard, in 57 to
62 %; the first twenty and the summits up to 60 are easier. assets/levels/README.md tells what makes a board hard.

  RunGroup        a name for the run
  Levels          "1-3,7", or "5-" for all from there
  PlayCount       of each level; 1
  MoveMultiplier  so many times the level's own moves may be used; 3
  ExtraParameter  who plays: nothing for the best player, "half" for one who takes every other tap without much thought,
                  "casual" for one who takes all so
  Workers         on so many cores; all

Luck has its part: out of 50 plays the share may be 13 points off, out of 500 four.
The host that the setting SolverLogUrl names hears of each play. With --town before all else that is a small server on
this machine, which prints what it hears.
)";

// A slip in a name would leave its value to chance, one in a number show levels as lost that nobody has played.
static void Check(const EnvironmentArguments& arguments) {
  // In small letters, since the names from All are compared with these as exact text, while Has
  // and Get are asked in mixed case.
  static const std::set<std::string> known{"rungroup",       "levels",         "playcount",
                                           "movemultiplier", "extraparameter", "workers"};
  // A name without a value passes, which leaves room for options such as --settings; Level=5 is
  // refused, for it lacks an s.
  for (const auto& [name, value] : arguments.All())
    if (!value.empty() && !known.contains(name)) throw std::runtime_error("there is no argument " + name);
  for (const char* name : {"RunGroup", "Levels"})
    if (!arguments.Has(name)) throw std::runtime_error(fmt::format("{} is missing; ./solve alone explains it", name));
  // A missing number counts as 1 and passes, whereas PlayCount=0 or a negative one stops the run
  // before it starts.
  for (const char* name : {"PlayCount", "MoveMultiplier"})
    if (arguments.Number(name, 1) <= 0)
      throw std::runtime_error(fmt::format("{}={} would play nothing", name, arguments.Get(name)));
}

// A designer may wonder why his change makes no difference.
static void NameLevelsWithDraft() {
  std::vector<int> drafts = LevelFolder::Of(engine::Resources::Folder(), "MASTER").LevelsWithDraft();
  const std::vector<int>& levels = SolverManager::Instance().Levels();
  // Drafts are counted from 0 and the run's levels from 1, so draft 28 stays in the list only if
  // level 29 is to be played.
  std::erase_if(drafts, [&levels](int stage) { return std::ranges::find(levels, stage + 1) == levels.end(); });
  for (const int stage : drafts)
    fmt::print("level {:3}  has changes in the editor that are not saved: it is played without them\n", stage + 1);
}

// Files that stand in for settings among the assets, as the game takes them.
static std::string SettingsFolder(const std::vector<std::string>& words) {
  const auto option = std::ranges::find(words, "--settings");
  // The distance to the end is 0 without the option and 1 if it is the last word; in both cases no
  // folder follows.
  return words.end() - option > 1 ? option[1] : "";
}

// From 1 for full care down to 0 for none. An unknown name throws and does not fall back to the
// best player.
static float CareOf(const std::string& player) {
  if (player.empty()) return 1;
  if (player == "half") return 0.5f;
  if (player == "casual") return 0;
  throw std::runtime_error("nobody plays like " + player);
}

static int CountWorkers(const EnvironmentArguments& arguments) {
  // hardware_concurrency may answer 0 when it does not know, and Workers=0 can be typed too: one
  // worker is the least.
  return std::max(static_cast<int>(arguments.Number("Workers", std::thread::hardware_concurrency())), 1);
}

int main(int wordCount, char** first) try {
  const std::vector<std::string> words(first + 1, first + wordCount);
  const EnvironmentArguments arguments(words);
  if (words.empty() || arguments.Has("--help")) {
    fmt::print("{}", help);
    return 0;
  }
  // Comes before a folder is opened or a level is loaded, so a bad argument ends the program at
  // once.
  Check(arguments);
  Debugger::SetCurrentLogLevel(LogLevel::Warning);
  TSNLogger::SetCurrentLogLevel(LogLevel::Warning);
  // Has to outlive both loops below, which step it by hand, as there is no window to drive it.
  World world;
  world.clock.GoLive();
  engine::Device::Current().facts.version = BUNDLE_VERSION;  // for the log host
  engine::Resources::Open("assets", SettingsFolder(words));
  // The art lies beside the program file, whose path Linux gives through this link; "assets" above
  // is looked for in the working directory.
  engine::Sprites::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "art");
  Root::SetPostfix("MASTER");

  EnvironmentArgumentHelper helper(arguments);
  // CareOf runs while these arguments are put together, so an unknown player ends the program
  // before the handler is active.
  helper.AddHandler(std::make_shared<OrvikSolverEnvironmentArgumentHandler>(
      "build/runs", std::make_shared<CustomSolverHeader>(),
      std::make_shared<CountedSolverHandler>(PlannerBuild::LastLevelNumber(), CountWorkers(arguments),
                                             CareOf(arguments.Get("ExtraParameter")))));
  helper.ActivateHandler();
  // Reads the run's levels from SolverManager, so it has to stand after the activation.
  NameLevelsWithDraft();
  const SolverManager& run = SolverManager::Instance();
  while (run.IsActive()) world.StepLive();
  // The world has to step on here as well, or a task that waits for it would never be done.
  const Task<> told = SolverWebRequest::Finish(10);
  while (!told.IsDone()) world.StepLive();
  // A script can tell a full run from a broken one: fewer levels finished than planned give 1,
  // like an error.
  return run.FinishedLevelCount() == run.TotalLevelCount() ? 0 : 1;
} catch (const std::exception& error) {
  // Belongs to the try around the whole of main: the world and the other locals are destroyed
  // already when this prints.
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
