#include "autoplay/AutoplayRoom.h"
#include "autoplay/sheets/SheetsRoom.h"
#include "debug/DebugRoom.h"
#include "platform/Profile.h"
#include "startup/StartHooks.h"

using engine::StartMoment;

// The game with what helps to make it: nothing of this is linked into what players get.
int main(int argumentCount, char** arguments) {
  std::vector<engine::StartHook> hooks = StartHooks();
  hooks.push_back({StartMoment::Code, RegisterDebug});
  hooks.push_back({StartMoment::Code, RegisterSheets});
  hooks.push_back({StartMoment::BeforeScene, [] { Profile::SetEnableCheat(true); }});
  hooks.push_back({StartMoment::BeforeScene, StartDebug});
  hooks.push_back({StartMoment::BeforeScene, StartAutoplay});
  hooks.push_back({StartMoment::BeforeScene, StartSheets});
  engine::Application application({.name = "Garden",
                                   .id = "garden",
                                   .company = "Example Studio",
                                   .version = BUNDLE_VERSION,
                                   .versionCode = VERSION_CODE,
                                   .firstScene = "Start",
                                   .hooks = hooks});
  return application.Run(argumentCount, arguments);
}
