#pragma once

#include "puzzle/views/BlockHandler.h"

class PuzzleCtrl;

// What a tap takes. Each ends when all of it is destroyed; the board falls afterwards.

// A group pops. A large one leaves a special where the player tapped.
Routine CoNormalMatch(PuzzleCtrl& ctrl, Ref<BlockHandler> touchBlock);
// A special goes off, together with those that touch it.
Routine CoComposesItemMatch(PuzzleCtrl& ctrl, Ref<BlockHandler> touchBlock);
