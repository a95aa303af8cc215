/*
 * Has a whole run played in advance by PlayWorkers and hands the results to SolverManager one by
 * one. The first StartLevel of a run notices the new run number and queues every play; later calls
 * only look up whether the level could be loaded. StartSolver then takes the result for the play
 * that is due, waiting if it is not there yet.
 */
#include "autoplay/counted/CountedSolverHandler.h"

#include "autoplay/SolverManager.h"
#include "autoplay/counted/PlayWorkers.h"
#include "foundation/TSNLogger.h"
#include "play/PlayScene.h"
#include "puzzle/level/LevelGameDataLoader.h"

CountedSolverHandler::CountedSolverHandler(int lastLevel, int workers, float care)
    : lastLevel_(lastLevel), workerCount_(workers), care_(care) {}
CountedSolverHandler::~CountedSolverHandler() = default;

bool CountedSolverHandler::StartLevel(int levelIndex) {
  const int run = SolverManager::Instance().RunNumber();
  if (std::exchange(run_, run) != run) PlayAhead();
  return levels_.contains(levelIndex);
}

void CountedSolverHandler::PlayAhead() {
  workers_.reset();
  levels_.clear();
  places_.clear();
  const SolverManager& run = SolverManager::Instance();
  std::vector<CountedPlay> plays;
  std::map<int, int> playsOf;
  for (const int level : run.Levels()) {
    if (!levels_.contains(level)) {
      auto data = Data::LevelGameDataLoader::LoadLevelGameData(level - 1);
      // Such a level gets no entry, so StartLevel refuses it and the run passes over it.
      if (!data) continue;
      if (const int moves = AdjustedMoves(level - 1); moves > 0) data->touchLimit = moves;
      levels_[level] = *std::move(data);
    }
    for (int i = 0; i < std::max(run.Setting().playCount, 1); ++i) {
      // Has to count as CurrentPlayNumber does, going on when the list repeats a level, or
      // StartSolver would not find the place.
      const int number = ++playsOf[level];
      places_[{level, number}] = plays.size();
      plays.push_back(
          {.level = level, .number = number, .moves = run.MovesFor(levels_[level].touchLimit), .care = care_});
    }
  }
  workers_ = std::make_unique<PlayWorkers>(workerCount_, levels_, std::move(plays));
}

void CountedSolverHandler::StartSolver() try {
  SolverManager& run = SolverManager::Instance();
  const std::size_t place = places_.at({run.CurrentLevelIndex(), run.CurrentPlayNumber()});
  const auto result = std::make_shared<CustomSolverResult>(workers_->Take(place));
  run.OnLevelFinished(result->isCleared, result);
} catch (const std::exception& error) {
  TSNLogger::LogError(error);
  SolverManager::Instance().StopSolver();
}

void CountedSolverHandler::StopSolver() { workers_.reset(); }
