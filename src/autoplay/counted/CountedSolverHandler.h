#pragma once

#include <map>
#include <memory>

#include "autoplay/ISolverHandler.h"
#include "puzzle/level/LevelRecords.h"

class PlayWorkers;

// Plays the levels of a run on boards that nobody sees, on as many cores as it is given. They play the list ahead; the
// run gets the plays in its own order.
class CountedSolverHandler final : public ISolverHandler {
 public:
  CountedSolverHandler(int lastLevel, int workers, float care);
  ~CountedSolverHandler() override;

  int GetLastLevelIndex() override { return lastLevel_; }
  bool StartLevel(int levelIndex) override;
  // The program waits for the play's end.
  void StartSolver() override;
  void StopSolver() override;
  std::string GetGoogleSheetId() override { return {}; }

 private:
  void PlayAhead();

  const int lastLevel_, workerCount_;
  const float care_;
  int run_ = 0;
  std::map<int, Data::LevelGameData> levels_;          // of the run, by their numbers
  std::map<std::pair<int, int>, std::size_t> places_;  // of each play in the list, by its level and number
  std::unique_ptr<PlayWorkers> workers_;
};
