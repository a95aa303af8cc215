#pragma once

#include <array>
#include <boost/describe.hpp>

#include "puzzle/control/BoosterChain.h"
#include "puzzle/control/PuzzleCtrlInterface.h"

class PuzzleCtrl;

// Specials that the game puts on the board: the boosters chosen before the level, a free one, those of a winning streak
// and those that a continue brings. Each takes the place of a plain block. What finds no room waits for a later turn.
class StartBoosters final : public Component {
 public:
  void Begin(PuzzleCtrl& ctrl, const LevelStart& start);

  // What the level begins with. The board has to stand first.
  void QueueStart();
  // What a continue brings is chosen when the level fails, and replaces whatever still waits when the player goes on.
  void SetRetryReward(int retryCount);
  void QueueRetryReward();

  bool AnyWait() const { return chains_.HasBoosterChain(); }
  // Places those that find room.
  Routine CoPlaceAll();
  // One special of the winning streak flies in from there.
  void RevealStreak(Vec3 startPos, int idx);

 private:
  bool IsWon() const;
  BlockList GetValidChangeBlock() const;
  Routine CoPlace(Ref<BlockHandler> block, BlockItem kind);
  Routine CoChangeFreeBooster();
  Routine CoChangeBoostersBlock();
  Routine CoChangeWinningStreakBlock();
  Routine CoChangeContinueBooster();
  Routine CoRevealStreak(Ref<BlockHandler> block, Vec3 startPos);

  Ref<PuzzleCtrl> ctrl_;
  BoosterSlots useBoosters_{};
  bool freeBooster_ = false;
  int winningStreakLevel_ = 0;
  std::array<int, 3> retryReward_{};  // how many for each slot
  BoosterChainContainer chains_;

  BOOST_DESCRIBE_CLASS(StartBoosters, (), (), (), ())
};
