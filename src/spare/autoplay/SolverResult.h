#pragma once

#include "autoplay/IBaseSheetData.h"

// A play's row for a game that has no more to tell of it.
struct SolverResult final : IBaseSheetData {
  int levelIndex = 0;
  std::string endResult;
  int initialMoveCount = 0, usedMoveCount = 0, retryCount = 0;

  std::vector<std::string> GetValue() const override {
    return {std::to_string(levelIndex), endResult, std::to_string(retryCount), std::to_string(initialMoveCount),
            std::to_string(usedMoveCount)};
  }
  int LevelIndex() const override { return levelIndex; }
  std::string EndResult() const override { return endResult; }
  int InitialMoveCount() const override { return initialMoveCount; }
  int UsedMoveCount() const override { return usedMoveCount; }
};
