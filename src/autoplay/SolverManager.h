#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "autoplay/ISolverHandler.h"
#include "foundation/Singleton.h"

struct SolverSetting {
  std::string sheetName;  // of the tab that gets the rows; blank: none does
  std::string levels;     // "1-3,7", "5-": up to the last
  bool randomMode = false;
  int randomModeCount = 0;  // so many out of the shuffled list
  bool advanceAfterWinning = false;
  int playCount = 1;  // of each level
  float allowedMoveMultiplier = 1;
};

// Lets an automatic player play a list of levels, each so many times, and hands on a row for each play. It alone knows
// order, counts and rows; how a level is played is the handler's business.
class SolverManager : public Singleton<SolverManager> {
 public:
  using Row = ISolverSheet::Row;

  // ---- wired once ----

  void SetSolverHandler(std::shared_ptr<ISolverHandler> handler) { solverHandler_ = std::move(handler); }
  // It takes all rows from now on; no spreadsheet gets any.
  void SetSolverLogHandler(std::shared_ptr<ISolverLogHandler> handler) { solverLogHandler_ = std::move(handler); }
  // Makes the writer of a spreadsheet document, by its id.
  std::function<std::shared_ptr<ISolverSheet>(const std::string& documentId)> makeSheet;
  Row sheetHeader;            // the titles
  int sendLogLevelCount = 1;  // so many levels' rows go out as one block; below 2 each goes by itself

  // ---- a run ----

  void StartSolver(const SolverSetting& setting);
  void StopSolver();
  // A run has begun, gone on, or ended, also by itself.
  Event<> onChanged;

  bool IsActive() const { return isActive_; }
  // Each run has its own, from 1. What still waits for an earlier one has nothing more to do.
  int RunNumber() const { return runNumber_; }
  const SolverSetting& Setting() const { return setting_; }
  const std::vector<int>& Levels() const { return levels_; }
  int CurrentPlayCount() const { return playCount_; }  // finished plays of the current level
  int CurrentLevelIndex() const;                       // counted from 1; behind the end, the last
  int FinishedLevelCount() const { return levelOrder_; }
  // What a level's own moves become in this run.
  int MovesFor(int touchLimit) const {
    return static_cast<int>(static_cast<float>(touchLimit) * setting_.allowedMoveMultiplier);
  }
  int TotalLevelCount() const { return static_cast<int>(levels_.size()); }
  int GetLastLevelIndex() const { return solverHandler_ ? solverHandler_->GetLastLevelIndex() : -1; }
  // Why the latest run's rows do not arrive; empty while they do.
  std::string SheetProblem() const { return solverSheet_ ? solverSheet_->Problem() : std::string(); }
  // Which play of its level in this run is due, from 1, also when the list names the level again.
  int CurrentPlayNumber() const;

  // ---- the automatic player ----

  // The play is over; the next one begins with the next frame.
  void OnLevelFinished(bool isCleared, Row result);

  // ---- for hosts that begin plays themselves ----

  // Prepares a run. False when its levels make no list.
  bool InitializeSolver(const SolverSetting& setting);
  void JustFinishLevel(bool isCleared, Row result);

 private:
  std::optional<std::vector<int>> ReadLevels(const std::string& expression) const;
  void CreateSheet();
  void StartNextLevel();
  void SendResult(Row result, bool isLast);
  void SendWaitingRows();

  std::shared_ptr<ISolverHandler> solverHandler_;
  std::shared_ptr<ISolverLogHandler> solverLogHandler_;
  std::shared_ptr<ISolverSheet> solverSheet_;
  SolverSetting setting_;
  std::vector<int> levels_;
  int levelOrder_ = 0, playCount_ = 0;
  int logRow_ = 2;
  std::vector<Row> waitingRows_;
  int runNumber_ = 0;
  bool isActive_ = false;
};
