#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// The moments of the start, in order. The first four come before the first scene is loaded; objects can already be
// made there and kept. The last comes when the first scene's objects stand, before their first frame.
enum class StartMoment { Subsystems, Code, Splash, BeforeScene, AfterScene };

struct StartHook {
  StartMoment moment;
  void (*run)();
};

// What main.cpp says of the game. Hooks of one moment run in the order of the list.
struct Program {
  std::string name, id, version;
  int versionCode = 1;
  std::string firstScene;
  std::vector<StartHook> hooks;
};

// The running program: its window, its frames from the first to the last, and its end. `--help` lists what the command
// line can do, such as playing a script of taps without a display.
class Application {
 public:
  Application(Program program, int argumentCount, char** arguments);
  ~Application();

  // Gives the exit code.
  int Run();

 private:
  class Window;
  struct Script;

  void RunHooks(StartMoment moment);
  void Start();
  void PlayFrame();

  Program program_;
  std::unique_ptr<Script> script_;
  std::unique_ptr<Window> window_;
};

}  // namespace engine
