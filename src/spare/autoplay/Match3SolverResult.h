#pragma once

#include <boost/describe/enum.hpp>
#include <utility>

#include "autoplay/IBaseSheetData.h"

enum class Match3GameEndReason : int { WIN, MOVE, TIME_BOMB, CANCEL, SHUFFLE_FAILED, INVALID_SOLVER };
BOOST_DESCRIBE_ENUM(Match3GameEndReason, WIN, MOVE, TIME_BOMB, CANCEL, SHUFFLE_FAILED, INVALID_SOLVER)

// A play's row for a game in which neighbours are swapped. Made when the play ends, before the run hears of it.
struct Match3SolverResult final : IBaseSheetData {
  using Counts = std::vector<std::pair<std::string, int>>;

  Match3SolverResult();

  std::string repoId;
  int levelIndex = 0;
  int tryNumber;  // which play of its level it is
  Match3GameEndReason customEndResult = Match3GameEndReason::WIN;
  int initialMoveCount = 0, usedMoveCount = 0, shuffleCount = 0;
  Counts leftMissions, leftEntities;
  std::vector<std::pair<int, int>> moveCoordinates;  // the cell of each move
  int cascadeCount = 0, maxCascadeCount = 0, starCount = 0, dynamicDifficulty = 0;

  std::vector<std::string> GetValue() const override;
  int LevelIndex() const override { return levelIndex; }
  std::string EndResult() const override;
  int InitialMoveCount() const override { return initialMoveCount; }
  int UsedMoveCount() const override { return usedMoveCount; }
};

struct Match3SolverHeader final : IBaseSheetData {
  std::vector<std::string> GetValue() const override;
};
