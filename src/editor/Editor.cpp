/*
 * Starts the level editor in two steps. RegisterEditor ties the editor's classes to the names by
 * which templates know them. StartEditor then loads what a trial needs, opens a level, makes the
 * desk and enters the edit scene. The level comes before the desk because parts of the desk, such
 * as FaultLine, read OpenLevel as soon as they start.
 */
#include "editor/Editor.h"

#include "editor/BoardMarks.h"
#include "editor/BrushShelf.h"
#include "editor/EditCtrl.h"
#include "editor/EditDesk.h"
#include "editor/EditKeys.h"
#include "editor/EditMain.h"
#include "editor/FaultLine.h"
#include "editor/Hint.h"
#include "editor/LevelActs.h"
#include "editor/LogConsole.h"
#include "editor/OpenLevel.h"
#include "editor/TouchStrip.h"
#include "engine/device/Alerts.h"
#include "engine/device/LifeCycle.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "engine/ui/Templates.h"
#include "player/DataSetLoader.h"
#include "player/TimerDatasource.h"
#include "puzzle/board/BlockGrid.h"
#include "puzzle/views/GridBound.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/Screens.h"

using engine::Register;

BOOST_DESCRIBE_STRUCT(FlowMarks, (), ())
BOOST_DESCRIBE_STRUCT(CellMarks, (), ())

void RegisterEditor() {
  Register<FlowMarks>("FlowMarks");
  Register<CellMarks>("CellMarks");
  Register<EditCtrl>("EditCtrl");
  Register<EditDesk>("EditDesk");
  Register<BrushShelf>("BrushShelf");
  Register<FaultLine>("FaultLine");
  Register<Hint>("Hint");
  Register<HintTag>("HintTag");
  Register<TouchStrip>("TouchStrip");
  Register<LogConsole>("LogConsole");
  Register<EditKeys>("EditKeys");
  Register<EditMain>("EditMain");
}

// What a level in play stands on, and nothing of what players get: no sessions, offers or greetings.
void StartEditor() {
  StartScreens();
  DataSetLoader::Load();
  TimerManager::Instance().Initialize(std::make_shared<TimerDatasource>());
  int wanted = 0;
  try {
    wanted = OpenLevel::Current().OpenLast();
  } catch (const std::exception& error) {
    // Without a level there is nothing to lay out, so the program quits once this is answered,
    // whatever the answer.
    return engine::Alerts::Current().Show({.title = "No level can be opened", .message = error.what()},
                                          [](bool) { engine::LifeCycle::Current().Quit(); });
  }
  // EditMain::OnOpen asks for EditDesk::Instance(), so the desk has to stand before the scene
  // changes.
  engine::Templates::Make("EditDesk");
  SceneUIManager::Instance()->ChangeScene("IngameV2_Edit");
  // OpenLast may have opened another level than the wanted one. This second try goes through
  // LevelActs, which puts the exception's text in an alert.
  if (wanted != OpenLevel::Current().Stage()) LevelActs::Open(wanted).Forget();  // tells what is wrong with it
}
