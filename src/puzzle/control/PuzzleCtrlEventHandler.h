#pragma once

#include <string>

#include "foundation/Host.h"
#include "puzzle/level/LevelRecords.h"
#include "puzzle/level/ScoreInfo.h"

// What others hear of a level.
struct PuzzleCtrlEventHandler {
  static PuzzleCtrlEventHandler& Current() { return World::Current().Own<PuzzleCtrlEventHandler>(); }

  // An attempt begins; the one before is over.
  Event<> onBegin;
  // A booster chosen before the level stands on the board, by its slot.
  Event<std::size_t> onPlaceBooster;
  // The last goal is met. Blocks may still fall, but nothing can lose the level any more.
  Event<> onGoalsMet;
  // Then the board has settled; the bonus comes next.
  Event<const ScoreInfo&> onPuzzlePrevClear;
  // The level is won, the bonus is over. With the moves spent.
  Event<const ScoreInfo&, int> onPuzzleClear;
  Event<GameOver> onPuzzleFail;
  // The moves left; true when a continue added some.
  Event<int, bool> onRemainCount;
  // An armed booster was spent on a tap.
  Event<UseItem, bool> onUseItem;
  // The moves spent: once when the level has begun, then after every tap that counted.
  Event<int> onTouchCount;
  Event<bool> onToggleIsSkippable;
  // "bronze", "silver" or "gold". The screen answers with OnWinningStreakAnimationEventCallback for each special.
  Event<const std::string&> onPlayWinningStreak;
  // Every hit on a block, as it was before, also on what lies over it.
  Event<const BlockInfo&> onHit;
  // A special goes off, also one that others have become.
  Event<BlockItem> onBlast;
  // Every hit on an obstacle outside a cage, also one that it ignores.
  Event<BlockBlocker> onCrashBlocker;
};
