#pragma once

#include <memory>
#include <string>
#include <vector>

#include "autoplay/IBaseSheetData.h"

// Plays the levels that SolverManager asks for, one after the other, and reports the end of each to its
// OnLevelFinished.
class ISolverHandler {
 public:
  virtual ~ISolverHandler() = default;
  // The last level that there is.
  virtual int GetLastLevelIndex() = 0;
  // Prepares a level, counted from 1. False when there is none, which the log has been told: the run goes on behind it.
  virtual bool StartLevel(int levelIndex) = 0;
  // Lets the automatic player begin it.
  virtual void StartSolver() = 0;
  // The run is over, or somebody has stopped it.
  virtual void StopSolver() = 0;
  // The document that gets the rows; empty when there is none.
  virtual std::string GetGoogleSheetId() = 0;
};

// Gets every play of a run in place of a spreadsheet.
class ISolverLogHandler {
 public:
  virtual ~ISolverLogHandler() = default;
  virtual void OnEndGame(const IBaseSheetData& result) = 0;
};

// A tab of a spreadsheet, as a run needs it. Nothing here waits: rows that come before the tab is ready go out later,
// and a row that cannot be written changes nothing for the others.
class ISolverSheet {
 public:
  using Row = std::shared_ptr<const IBaseSheetData>;
  virtual ~ISolverSheet() = default;
  // Finds or makes the tab and writes the titles.
  virtual void Create(const std::string& sheetName, Row header) = 0;
  // Rows count from 1, the titles', as if the tab had been empty.
  virtual void SetRow(int row, int column, Row result) = 0;
  virtual void SetRange(int row, int column, std::vector<Row> results) = 0;
  // Why rows do not arrive, for whoever waits for them; empty while they do.
  virtual std::string Problem() const { return {}; }
};
