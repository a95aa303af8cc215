/*
 * Supplies the cells of one play and the titles above them; both lists have seven entries in the
 * same order, so a change to one needs the same change in the other.
 */
#include "autoplay/CustomSolverResult.h"

std::vector<std::string> CustomSolverResult::GetValue() const {
  return {std::to_string(levelIndex),          isCleared ? "True" : "False",     std::to_string(levelQuality),
          std::to_string(moveCount),           std::to_string(allowedMoveCount), std::to_string(remainMissionCount),
          std::to_string(requiredMissionCount)};
}

std::vector<std::string> CustomSolverHeader::GetValue() const {
  return {"Level",
          "IsClear",
          "LevelQuality",
          "MoveCount",
          "AllowedMoveCount",
          "RemainMissionCount",
          "RequiredMissionCount"};
}
