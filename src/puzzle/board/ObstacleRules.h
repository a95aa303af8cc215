#pragma once

#include "puzzle/level/LevelRecords.h"

// How the kinds of obstacles behave on the board.

// Whether a group of that colour damages the block when it pops beside it.
bool IsHitBeside(const BlockInfo& info, int color);
// Whether a blast may crush it.
bool IsCrushable(const BlockInfo& info);
// Whether it holds its place when the cell below is free.
bool IsFixed(const BlockInfo& info);
// Whether it is the main block of a 2 x 2 piece.
bool IsLarge(const BlockInfo& info);
// A strawberry as it is when awake; everything else as it is.
BlockInfo Awake(BlockInfo info);
// Whether a bubble may settle on its cell.
bool TakesBubble(const BlockInfo& info);
