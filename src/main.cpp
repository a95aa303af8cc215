#include "Classes.h"
#include "config/LocalizationHelper.h"
#include "engine/app/Application.h"
#include "engine/device/Alerts.h"
#include "engine/device/LifeCycle.h"
#include "platform/GroundFloor.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "platform/PublisherTransfer.h"
#include "play/PlayScene.h"
#include "puzzle/level/DataSetLoader.h"
#include "puzzle/level/Root.h"
#include "ui/screens/Question.h"
#include "ui/screens/Screens.h"

using engine::StartMoment;

static void AskBeforeQuitting() {
  static bool isAgreed = false;
  engine::LifeCycle::Current().AddQuitGuard([] {
    if (isAgreed) return true;
    if (!engine::Alerts::Current().Showing())
      engine::Alerts::Current().Show(
          {.title = "Quit Game?", .message = "The garden will wait for you.", .yes = "Quit", .no = "Stay"},
          [](bool quits) {
            isAgreed = quits;
            if (quits) engine::LifeCycle::Current().Quit();
          });
    return false;
  });
}

// A new player plays at once. Whoever has won a level begins in the lobby.
static bool IsNewPlayer() { return Root::Data().LastClearLevelIndex() < 0; }

static void OpenFirstScreen() {
  if (!IsNewPlayer()) return Ask(OutgameEnterParams{});
  ChooseLevel(0);
  Ask(IngameEnterParams{});
}

int main(int argumentCount, char** arguments) {
  engine::Application application({
      .name = "Garden",
      .id = "garden",
      .version = "2608.1.0",
      .firstScene = [] { return std::string(IsNewPlayer() ? "IngameV2" : "OutgameV2"); },
      .hooks = {{StartMoment::Subsystems, GroundFloor::StartLogs},
                {StartMoment::Code, RegisterClasses},
                {StartMoment::BeforeScene, GroundFloor::StartServices},
                {StartMoment::BeforeScene, PublisherTransfer::Init},
                {StartMoment::BeforeScene, [] { Module::AddModuleContext(std::make_unique<PlatformContext>()); }},
                {StartMoment::BeforeScene, [] { LocalizationHelper::Initialize(); }},
                {StartMoment::BeforeScene, DataSetLoader::Load},
                {StartMoment::AfterScene, StartScreens},
                {StartMoment::AfterScene, [] { Platform::InitAsync().Forget(); }},
                {StartMoment::AfterScene, OpenFirstScreen},
                {StartMoment::AfterScene, AskBeforeQuitting}},
  });
  return application.Run(argumentCount, arguments);
}
