#pragma once

#include "puzzle/board/BlockGrid.h"

class PuzzleCtrl;

// Destroys a group and the obstacles beside it, some of which take its colour.
void CrushGroup(PuzzleCtrl& ctrl, const BlockList& group, BlockColor color);
// A special goes off, or a booster strikes there; then the specials that the blast reaches. Ends when all blasts have.
Routine CoNormalItemMatch(PuzzleCtrl& ctrl, Ref<BlockHandler> touchBlock, UseItem item);
// One special after the other, in any order but for the last. Ends when all their blasts have.
Routine CoFireAll(PuzzleCtrl& ctrl, BlockList specials);
