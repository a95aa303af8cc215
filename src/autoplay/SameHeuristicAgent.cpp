/*
 * Plays a level by itself and reports one result for it. The level's events start and end a play,
 * and Tick makes the taps between them: it waits for a stable board, lets the decision interval
 * pass and then asks ChooseTap for a cell. Every way to end goes through Finish, which builds the
 * result from the board's counters.
 */
#include "autoplay/SameHeuristicAgent.h"

#include <utility>

#include "puzzle/control/HeuristicScriptable.h"
#include "puzzle/control/PuzzleCtrl.h"

void SameHeuristicAgent::Created() {
  PuzzleCtrlEventHandler& level = PuzzleCtrlEventHandler::Current();
  level.onBegin.Add(Ref(this), &SameHeuristicAgent::OnBegin);
  level.onPuzzlePrevClear.Add(Ref(this), &SameHeuristicAgent::OnPuzzleClear);
  level.onPuzzleFail.Add(Ref(this), &SameHeuristicAgent::OnPuzzleFail);
}

void SameHeuristicAgent::Enabled() { World::Current().clock.isSteady = true; }
void SameHeuristicAgent::Disabled() { World::Current().clock.isSteady = false; }

void SameHeuristicAgent::Seed(int level, int number) {
  // Level 12, play 3 gives 12,000,003, so plays of neighbouring levels do not share a seed while
  // play numbers stay below a million.
  const auto seed = static_cast<std::uint32_t>(level * 1'000'000 + number);
  World::Current().random.Seed(seed);
  chance_.Seed(seed);
}

void SameHeuristicAgent::OnBegin() {
  isPlaying_ = true;
  timeSinceDecision_ = timeSinceTap_ = 0;
}

void SameHeuristicAgent::Tick() {
  constexpr float longestWait = 60;  // then no tap will ever be possible again
  if (!isPlaying_) return;
  const float passed = World::Current().clock.Delta();
  // Counted before the checks for a blocked or moving board, so that a board which never settles
  // also runs into the longest wait and counts as lost.
  timeSinceTap_ += passed;
  if (timeSinceTap_ > longestWait) return Finish(false);
  if (puzzleCtrl->IsTouchBlocker() || !puzzleCtrl->IsStable()) return;
  if (timeSinceDecision_ < timeBetweenDecisionsAtInference) {
    timeSinceDecision_ += passed;
    return;
  }
  // Reset even if no tap follows; the next attempt then waits a full interval again.
  timeSinceDecision_ = 0;
  const HeuristicChoice weights = HeuristicScriptable::Instance().WeightsFor(puzzleCtrl->Level().hueristicType);
  const auto cell = ChooseTap(*puzzleCtrl, weights, care, chance_);
  if (!cell || puzzleCtrl->touchLimit <= 0) return;
  timeSinceTap_ = 0;
  puzzleCtrl->MLTouch(*cell);
}

// ---- the end ----

// The board has settled. What follows is the bonus, which nobody taps for.
void SameHeuristicAgent::OnPuzzleClear(const ScoreInfo&) { Finish(true); }
void SameHeuristicAgent::OnPuzzleFail(GameOver) { Finish(false); }

void SameHeuristicAgent::Finish(bool isCleared) {
  // The flag lets only the first end of a play through, until OnBegin sets it again.
  if (std::exchange(isPlaying_, false)) onFinished(ResultOf(*puzzleCtrl, isCleared));
}

int LevelQualityOnClear(int touchCount, int touchLimit) {
  if (touchLimit <= 0) return 0;
  // 10 taps of 20 give 51, all 20 give 1, and 30 give -49.
  return 101 - static_cast<int>(static_cast<float>(touchCount) / static_cast<float>(touchLimit) * 100);
}

int LevelQualityOnFail(int remaining, int required) {
  if (required <= 0) return -101;
  // With 10 of 40 still left, 75 percent is done, which gives -26.
  return static_cast<int>(static_cast<float>(required - remaining) / static_cast<float>(required) * 100) - 101;
}

std::shared_ptr<CustomSolverResult> ResultOf(const PuzzleCtrl& level, bool isCleared) {
  const auto result = std::make_shared<CustomSolverResult>();
  result->isCleared = isCleared;
  result->usedMoveCount = level.totalTouchCount;
  result->allowedMoveCount = level.Level().touchLimit;
  result->remainMissionCount = level.Goals().Left();
  for (const MissionInfo& goal : level.Level().missionInfo) result->requiredMissionCount += goal.missionCount;
  if (isCleared) {
    result->moveCount = result->usedMoveCount;
    result->levelQuality = LevelQualityOnClear(result->usedMoveCount, result->allowedMoveCount);
  } else {
    result->levelQuality = LevelQualityOnFail(result->remainMissionCount, result->requiredMissionCount);
  }
  return result;
}
