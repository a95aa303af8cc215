#pragma once

#include <string>
#include <vector>

// What a log host is told of one play, or of a whole run.
struct DefaultSolverWebRequestParameter {
  std::string runGroup;
  int levelIndex = 0;
  double executionTime = 0;  // seconds
  std::string endResult;
  int initialMoveCount = 0, usedMoveCount = 0;
  std::vector<std::string> values;
};
