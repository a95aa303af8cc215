#include "config/LocalizationHelper.h"
#include "editor/Editor.h"
#include "engine/app/Application.h"
#include "platform/GroundFloor.h"
#include "startup/Classes.h"

using engine::StartMoment;

int main(int argumentCount, char** arguments) {
  engine::Application application({.name = "Level editor",
                                   .id = "garden.editor",
                                   .company = "Example Studio",
                                   .version = "2608.1.0",
                                   .firstScene = "IngameV2_Edit",
                                   .hooks = {{StartMoment::Code, RegisterClasses},
                                             {StartMoment::Code, RegisterEditor},
                                             {StartMoment::BeforeScene, GroundFloor::StartServices},
                                             {StartMoment::BeforeScene, [] { LocalizationHelper::Initialize(); }},
                                             {StartMoment::AfterScene, StartEditor}}});
  return application.Run(argumentCount, arguments);
}
