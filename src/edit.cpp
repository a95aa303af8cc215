/*
 * Runs the level editor as a variant of the game: it takes the program that Game() sets up, gives
 * it another name, id, first scene, window size and list of start hooks, and hands it to the
 * application.
 */
#include "config/LocalizationHelper.h"
#include "editor/Editor.h"
#include "editor/pages/EditPages.h"
#include "platform/GroundFloor.h"
#include "startup/Classes.h"
#include "startup/Game.h"

using engine::StartMoment;

int main(int argumentCount, char** arguments) {
  engine::Program editor = Game();
  editor.name = "Level editor";
  editor.id = "garden.editor";
  editor.firstScene = "IngameV2_Edit";
  // This assignment replaces the whole list, so hooks from Game() do not run unless they are named
  // here.
  editor.hooks = {
      {StartMoment::Code, RegisterClasses},   {StartMoment::Code, RegisterEditor},
      {StartMoment::Code, RegisterEditPages}, {StartMoment::BeforeScene, GroundFloor::StartServices},
      {StartMoment::BeforeScene, DressCards}, {StartMoment::BeforeScene, [] { LocalizationHelper::Initialize(); }},
      {StartMoment::AfterScene, StartEditor}, {StartMoment::AfterScene, OpenEditPages}};
  editor.windowSize = Vec2{1600, 900};
  return engine::Application(std::move(editor)).Run(argumentCount, arguments);
}
