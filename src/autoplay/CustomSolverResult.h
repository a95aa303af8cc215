#pragma once

#include <boost/describe.hpp>

#include "autoplay/IBaseSheetData.h"

// How the automatic player fared in one play of a level.
struct CustomSolverResult final : IBaseSheetData {
  int levelIndex = 0;  // counted from 1
  bool isCleared = false;
  int levelQuality = 0;      // a win has the more, the fewer moves it took; a loss is below 0
  int moveCount = -1;        // those of a win
  int allowedMoveCount = 0;  // the level's own, whatever this play was given
  int remainMissionCount = 0, requiredMissionCount = 0;

  // Not among the cells.
  int usedMoveCount = 0;
  int score = 0;                        // of a win, with the bonus for moves that the level itself would have left
  double gameSeconds = 0, seconds = 0;  // that it took, in the game and really

  std::vector<std::string> GetValue() const override;
  int LevelIndex() const override { return levelIndex; }
  std::string EndResult() const override { return isCleared ? "CLEAR" : "FAIL"; }
  int InitialMoveCount() const override { return allowedMoveCount; }
  int UsedMoveCount() const override { return usedMoveCount; }
  int Score() const override { return score; }
  double Seconds() const override { return seconds; }

  BOOST_DESCRIBE_CLASS(CustomSolverResult, (),
                       (levelIndex, isCleared, levelQuality, moveCount, allowedMoveCount, remainMissionCount,
                        requiredMissionCount, usedMoveCount, score, gameSeconds, seconds),
                       (), ())
};

struct CustomSolverHeader final : IBaseSheetData {
  std::vector<std::string> GetValue() const override;
};
