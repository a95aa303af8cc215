#include "autoplay/AutoplayRoom.h"
#include "autoplay/sheets/SheetsRoom.h"
#include "debug/DebugRoom.h"
#include "platform/Profile.h"
#include "startup/Game.h"

using engine::StartMoment;

// The game with what helps to make it: nothing of this is linked into what players get.
int main(int argumentCount, char** arguments) {
  engine::Program game = Game();
  game.hooks.push_back({StartMoment::Code, RegisterDebug});
  game.hooks.push_back({StartMoment::Code, RegisterSheets});
  game.hooks.push_back({StartMoment::BeforeScene, [] { Profile::SetEnableCheat(true); }});
  game.hooks.push_back({StartMoment::BeforeScene, StartDebug});
  game.hooks.push_back({StartMoment::BeforeScene, StartAutoplay});
  game.hooks.push_back({StartMoment::BeforeScene, StartSheets});
  return engine::Application(std::move(game)).Run(argumentCount, arguments);
}
