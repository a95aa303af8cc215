/*
 * Ties two string names to component types; the strings stand apart from the C++ names, so
 * renaming a type leaves them unchanged.
 */
#include "puzzle/control/Puzzle.h"

#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/views/GridBound.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/PuzzleProgress.h"

void RegisterPuzzle() {
  engine::Register<BlockGrid>("BlockGrid");
  engine::Register<PuzzleCtrl>("PuzzleCtrl");
}
