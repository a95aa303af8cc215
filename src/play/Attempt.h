#pragma once

#include "puzzle/board/BlockGrid.h"
#include "puzzle/level/ScoreInfo.h"

class PuzzleCtrl;

// An attempt has ended on this level, won or not.
inline Event<const PuzzleCtrl&, bool>& OnAttemptEnded() {
  return World::Current().Own<Event<const PuzzleCtrl&, bool>>();
}

// One play of the chosen level, from its start to its end: what has been taken on the way, what it costs and what is
// told of it. It ends once. When its goals are met it is won, whatever the player still answers to an open question;
// and whatever comes after an end counts for nothing.
class Attempt {
 public:
  int retryCount = 0;                           // continues taken
  bool isFreeContinueOrRewardContinue = false;  // one of them cost nothing
  bool isRewardContinue = false;                // one was paid with a video
  int bears = 0;                                // freed for the event shop
  int movesLeft = 0;                            // when it was won

  // The one before, if it is still open, is forgotten.
  void Begin(const Ref<PuzzleCtrl>& level);
  // The player has seen the goals; what is left to do is measured from here.
  void SetReady();

  bool IsOpen() const { return state_ == State::Open; }
  // The goals are met: from now on it costs nothing. False when it had ended.
  bool Win();
  bool IsWon() const { return state_ == State::Won; }
  // The level's bonus is over as well: whether the win counts.
  bool Finish(const ScoreInfo& scoreInfo, int touchCount);
  // Whether it does.
  bool Lose(GameOver why);
  // What that takes from the player.
  bool CostsLife() const;

 private:
  enum class State { Over, Open, Won };
  struct Work {
    float required = 0, remaining = 0;
  };

  void Release();

  // ---- what is left to do ----

  Work CountPieces() const;
  float GetMissionLifeCount() const;
  // Of all the work: 1 at the start, 0 when all is done.
  float PartLeft() const;

  // ---- who is told of it ----

  void QelvoStart();
  void QelvoEndWon(const ScoreInfo& scoreInfo, int touchCount);
  void QelvoEndLost(GameOver why);
  void WriteClearInfoCustomLog(GameOver how, const ScoreInfo& scoreInfo) const;

  State state_ = State::Over;
  Ref<PuzzleCtrl> level_;
  bool isNotUseHeart_ = false;  // lives were infinite when it began
  float startMissionLifeCount_ = 0;
};
