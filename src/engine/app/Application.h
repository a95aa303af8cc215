#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/app/Figures.h"
#include "engine/app/Script.h"
#include "engine/core/World.h"
#include "engine/data/Preferences.h"

namespace engine {

class AlertView;
class CardView;
class KeyboardSheet;
class PhoneReminders;
class Window;

// The moments of the start, in order. The first four come before the first scene is loaded; objects can already be
// made there and kept. The last comes when the first scene's objects stand, before their first frame.
enum class StartMoment { Subsystems, Code, Splash, BeforeScene, AfterScene };

struct StartHook {
  StartMoment moment;
  void (*run)();
};

// What a game says of itself. Hooks of one moment run in the order of the list.
struct Program {
  std::string name;  // as the window shows it
  std::string id;    // "org.example.game"; the program's files lie in a folder of that name
  std::string company;
  std::string version;
  int versionCode = 1;
  std::string firstScene;  // a name that World::AddScene got
  std::vector<StartHook> hooks;
  std::optional<Vec2> windowSize = {};  // where nobody asks for another; nothing: that of a phone
};

// The running program: its window, its frames from the first to the last, and its end. `--help` lists what the command
// line can do, such as playing a script of taps without a display.
class Application {
 public:
  explicit Application(Program program);
  ~Application();

  // Gives the exit code.
  int Run(int argumentCount, char** arguments);

 private:
  void Start();
  void PassForPhone();
  void FillAds();
  void FillStore();
  void FillSignIn();
  void OpenFiles();
  void RefuseToPlay();
  void PrepareScreen();
  void OpenRenderer();
  void BeginTime();
  void RunHooks(StartMoment moment);
  bool IsOver() const;
  void RunFrame();
  void PushMessages();
  void PlayScript();
  void TakePictures();
  void End();

  Program program_;
  Script script_;
  int picture_ = 0;  // of the script's
  Figures figures_;
  Preferences::Store store_{};
  std::unique_ptr<World> world_;
  std::unique_ptr<Window> window_;
  std::unique_ptr<AlertView> alerts_;
  std::unique_ptr<CardView> cards_;
  std::unique_ptr<KeyboardSheet> keyboard_;
  PhoneReminders* phoneNotices_ = nullptr;
};

}  // namespace engine
