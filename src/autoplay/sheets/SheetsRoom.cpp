/*
 * Connects the spreadsheets to the rest of the program: ended attempts may become recorded rows,
 * the automatic player gets a maker of sheets, and the panel gets two tabs.
 */
#include "autoplay/sheets/SheetsRoom.h"

#include "autoplay/SameHeuristicAgent.h"
#include "autoplay/SolverManager.h"
#include "autoplay/sheets/PlayRecordManager.h"
#include "autoplay/sheets/PlayRecordView.h"
#include "autoplay/sheets/SheetNameHandler.h"
#include "autoplay/sheets/SolverResultLogger.h"
#include "autoplay/sheets/SolverView.h"
#include "debug/TweakboardElements.h"
#include "debug/TweakboardManager.h"
#include "engine/controls/TextInput.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "play/Attempt.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "ui/widgets/Slider.h"

using engine::Register;

void RegisterSheets() {
  Register<PlayRecordView>("PlayRecordView");
  Register<SheetNameHandler>("SheetNameHandler");
  Register<SolverView>("SolverView");
}

static void RecordAttempt(const PuzzleCtrl& level, bool isWon) {
  // A win with goals still left is taken for a cheat and not recorded; a loss with goals left is
  // recorded.
  const bool isCheat = isWon && level.Goals().Left() > 0;
  if (!PlayRecordManager::Instance().IsActive() || isCheat) return;
  const std::shared_ptr<CustomSolverResult> play = ResultOf(level, isWon);
  // The recorded level is one above the stage: stage 28 becomes level 29.
  play->levelIndex = level.Level().stage + 1;
  PlayRecordManager::Instance().SendLog(play);
}

void StartSheets() {
  OnAttemptEnded().Add(RecordAttempt);
  // Each call makes a new logger, so an earlier one's problem and lost rows do not carry over.
  SolverManager::Instance().makeSheet = [](const std::string& documentId) {
    return std::make_shared<SolverResultLogger>(documentId);
  };
  TweakboardManager::Instance().AddTweakboardView({"Solver", "SolverView"});
  TweakboardManager::Instance().AddTweakboardView({"PlayRecord", "PlayRecordView"});
}
