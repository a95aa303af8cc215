#include "autoplay/sheets/SheetsRoom.h"

#include "autoplay/SolverManager.h"
#include "autoplay/sheets/PlayRecordView.h"
#include "autoplay/sheets/SheetNameHandler.h"
#include "autoplay/sheets/SolverResultLogger.h"
#include "autoplay/sheets/SolverView.h"
#include "debug/TweakboardElements.h"
#include "debug/TweakboardManager.h"
#include "engine/controls/TextInput.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "ui/widgets/Slider.h"

using engine::Register;

void RegisterSheets() {
  Register<PlayRecordView>("PlayRecordView");
  Register<SheetNameHandler>("SheetNameHandler");
  Register<SolverView>("SolverView");
}

void StartSheets() {
  SolverManager::Instance().makeSheet = [](const std::string& documentId) {
    return std::make_shared<SolverResultLogger>(documentId);
  };
  TweakboardManager::Instance().AddTweakboardView({"Solver", "SolverView"});
  TweakboardManager::Instance().AddTweakboardView({"PlayRecord", "PlayRecordView"});
}
