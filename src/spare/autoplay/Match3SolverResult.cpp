/*
 * Turns a finished play into a row of texts and supplies the header row for it. The try number is
 * set on construction, while the other fields are plain data to be filled in before the row is
 * asked for.
 */
#include "spare/autoplay/Match3SolverResult.h"

#include <fmt/format.h>

#include "autoplay/SolverManager.h"
#include "engine/data/EnumName.h"
#include "platform/NativeInterface.h"

// The count must not yet include this play: after 4 counted ones, this is number 5.
Match3SolverResult::Match3SolverResult() : tryNumber(SolverManager::Instance().CurrentPlayCount() + 1) {}

std::string Match3SolverResult::EndResult() const {
  const std::string name = engine::NameOf(customEndResult);
  // A reason without a name is still told apart in the sheet, by its number.
  return name.empty() ? std::to_string(static_cast<int>(customEndResult)) : name;
}

// "Red:3,Box:0"
template <class Pairs>
static std::string Joined(const Pairs& pairs) {
  std::string text;
  // No comma while the text is still empty, so no pairs give an empty cell.
  for (const auto& [first, second] : pairs) text += fmt::format("{}{}:{}", text.empty() ? "" : ",", first, second);
  return text;
}

std::vector<std::string> Match3SolverResult::GetValue() const {
  // These 15 columns must keep the order of the header's names.
  return {repoId,
          NativeInterface::GetBundleVersion(),
          std::to_string(levelIndex),
          std::to_string(tryNumber),
          EndResult(),
          std::to_string(initialMoveCount),
          std::to_string(usedMoveCount),
          std::to_string(shuffleCount),
          Joined(leftMissions),
          Joined(leftEntities),
          Joined(moveCoordinates),
          std::to_string(cascadeCount),
          std::to_string(maxCascadeCount),
          std::to_string(starCount),
          std::to_string(dynamicDifficulty)};
}

std::vector<std::string> Match3SolverHeader::GetValue() const {
  return {"RepoId",           "AppVersion",    "LevelIndex",      "TryNumber",    "EndResult",
          "InitialMoveCount", "UsedMoveCount", "ShuffleCount",    "LeftMissions", "LeftEntities",
          "MoveCoordinates",  "CascadeCount",  "MaxCascadeCount", "StarCount",    "DynamicDifficulty"};
}
