#pragma once

#include <string>

#include "foundation/Host.h"
#include "puzzle/board/BlockGrid.h"
#include "puzzle/level/ScoreInfo.h"

// What the play screen hears of a level.
struct PuzzleCtrlEventHandler {
  // The last goal is met. Blocks may still fall, but nothing can lose the level any more.
  static inline Event<> onGoalsMet;
  // Then the board has settled; the bonus comes next.
  static inline Event<const ScoreInfo&> onPuzzlePrevClear;
  // The level is won, the bonus is over. With the moves spent.
  static inline Event<const ScoreInfo&, int, const MissionList&> onPuzzleClear;
  static inline Event<GameOver, const MissionList&> onPuzzleFail;
  // The moves left; true when a continue added some.
  static inline Event<int, bool> onRemainCount;
  // An armed booster was spent on a tap.
  static inline Event<UseItem, bool> onUseItem;
  // The moves spent: once when the level has begun, then after every tap that counted.
  static inline Event<int> onTouchCount;
  static inline Event<bool> onToggleIsSkippable;
  // "bronze", "silver" or "gold". The screen answers with OnWinningStreakAnimationEventCallback for each special.
  static inline Event<const std::string&> onPlayWinningStreak;
  // Every hit on an obstacle outside a cage, also one that it ignores.
  static inline Event<BlockBlocker> onCrashBlocker;
};
