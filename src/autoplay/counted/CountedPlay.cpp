#include "autoplay/counted/CountedPlay.h"

#include <algorithm>
#include <chrono>
#include <optional>

#include "autoplay/SameHeuristicAgent.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/unseen/UnseenLevel.h"

CustomSolverResult PlayUnseen(Data::LevelGameData level, const CountedPlay& play) {
  UnseenLevel unseen;
  ZDSoundHelper::SetEnableSFX(false);  // nor hears: opening them would take as long as the play
  SameHeuristicAgent& agent = unseen.world.Make("Agent").Add<SameHeuristicAgent>();
  agent.puzzleCtrl = unseen.ctrl;
  agent.care = play.care;
  std::shared_ptr<CustomSolverResult> result;
  agent.onFinished.Add([&](const std::shared_ptr<CustomSolverResult>& finished) { result = finished; });

  // The bonus is for the moves that the level itself would have left.
  std::optional<int> score;
  PuzzleCtrlEventHandler& events = PuzzleCtrlEventHandler::Current();
  events.onGoalsMet.Add([&unseen, added = play.moves - level.touchLimit] {
    unseen.ctrl->touchLimit = std::max(unseen.ctrl->touchLimit - added, 0);
  });
  events.onPuzzleClear.Add([&score](const ScoreInfo& info, int) { score = info.score; });
  level.starCondition.clear();  // or no win would have less than the first star's

  agent.Seed(play.level, play.number);
  unseen.Load(level);
  unseen.ctrl->touchLimit = play.moves;
  const auto begin = std::chrono::steady_clock::now();
  while (!result) unseen.StepFrame();
  result->levelIndex = play.level;
  result->gameSeconds = unseen.world.clock.GameSeconds();
  result->seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  while (result->isCleared && !score) unseen.StepFrame();
  result->score = score.value_or(0);
  return *result;
}
