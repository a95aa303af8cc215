#pragma once

#include "autoplay/CustomSolverResult.h"
#include "foundation/Host.h"
#include "puzzle/level/BoardEnums.h"

class PuzzleCtrl;
struct ScoreInfo;

// Plays whatever level its board has, a tap at a time, and tells how each ended. It looks no further than the next tap.
class SameHeuristicAgent final : public Component {
 public:
  Ref<PuzzleCtrl> puzzleCtrl;
  float timeBetweenDecisionsAtInference = 0.2f;  // seconds of the game; icons that fly meanwhile draw from its chance
  float care = 1;                                // see ChooseTap

  // The number of the level is for those to fill in who know it.
  Event<const std::shared_ptr<CustomSolverResult>&> onFinished;

  // Before a level begins, counted from 1: the play of that number has the same taps wherever and however fast it is
  // played.
  void Seed(int level, int number);

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Tick() override;

 private:
  void OnBegin();
  void OnPuzzleClear(const ScoreInfo& scoreInfo);
  void OnPuzzleFail(GameOver reason);
  void Finish(bool isCleared);

  engine::Random chance_;
  float timeSinceDecision_ = 0, timeSinceTap_ = 0;
  bool isPlaying_ = false;
};

// How a play of this level went, whoever played it. The level's number is not known here.
std::shared_ptr<CustomSolverResult> ResultOf(const PuzzleCtrl& level, bool isCleared);

// How well a level was played: from 101 down to 1 for a win within its own moves, below that for a later one; a loss
// has from -1 down to -101, the nearer to 0 the more of its goals were met.
int LevelQualityOnClear(int touchCount, int touchLimit);
int LevelQualityOnFail(int remaining, int required);
