#include "config/LocalizationHelper.h"
#include "editor/Editor.h"
#include "editor/pages/EditPages.h"
#include "engine/app/Application.h"
#include "platform/GroundFloor.h"
#include "startup/Classes.h"
#include "startup/StartHooks.h"

using engine::StartMoment;

int main(int argumentCount, char** arguments) {
  engine::Application application({.name = "Level editor",
                                   .id = "garden.editor",
                                   .company = "Example Studio",
                                   .version = BUNDLE_VERSION,
                                   .versionCode = VERSION_CODE,
                                   .firstScene = "IngameV2_Edit",
                                   .hooks = {{StartMoment::Code, RegisterClasses},
                                             {StartMoment::Code, RegisterEditor},
                                             {StartMoment::Code, RegisterEditPages},
                                             {StartMoment::BeforeScene, GroundFloor::StartServices},
                                             {StartMoment::BeforeScene, DressCards},
                                             {StartMoment::BeforeScene, [] { LocalizationHelper::Initialize(); }},
                                             {StartMoment::AfterScene, StartEditor},
                                             {StartMoment::AfterScene, OpenEditPages}},
                                   .windowSize = Vec2{1600, 900}});
  return application.Run(argumentCount, arguments);
}
