#include "autoplay/counted/CountedPlay.h"

#include <chrono>

#include "autoplay/SameHeuristicAgent.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/unseen/UnseenLevel.h"

CustomSolverResult PlayUnseen(const Data::LevelGameData& level, const CountedPlay& play) {
  UnseenLevel unseen;
  ZDSoundHelper::SetEnableSFX(false);  // nor hears: opening them would take as long as the play
  SameHeuristicAgent& agent = unseen.world.Make("Agent").Add<SameHeuristicAgent>();
  agent.puzzleCtrl = unseen.ctrl;
  agent.care = play.care;
  std::shared_ptr<CustomSolverResult> result;
  agent.onFinished.Add([&](const std::shared_ptr<CustomSolverResult>& finished) { result = finished; });

  agent.Seed(play.level, play.number);
  unseen.Load(level);
  unseen.ctrl->touchLimit = play.moves;
  const auto begin = std::chrono::steady_clock::now();
  while (!result) unseen.StepFrame();
  result->levelIndex = play.level;
  result->gameSeconds = unseen.world.clock.GameSeconds();
  result->seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  return *result;
}
