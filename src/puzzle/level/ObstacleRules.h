#pragma once

#include "puzzle/level/LevelRecords.h"

// How the kinds of obstacles behave: one row a kind.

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

// Whether it is a part of a piece that covers several cells.
bool IsWide(const BlockInfo& info);
// Whether a blast hits it once, however many of its cells it reaches.
bool IsHitOnce(const BlockInfo& info);
// Whether it stays when its last hit is taken.
bool Lasts(const BlockInfo& info);

// ---- obstacles as goals ----

// Whether it comes to its goal; others tick down in place.
bool FliesToGoal(BlockBlocker kind);
// Whether it is as much work as the hits that it takes; others count as pieces.
bool IsTough(int kind);
// Which boosters help against it.
bool YieldsToRows(int kind);
bool YieldsToShuffling(int kind);
