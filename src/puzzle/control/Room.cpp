/*
 * Registers the classes of the puzzle's control code with the engine by name, and hands that step
 * out as a Room.
 */
#include "foundation/Room.h"

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "puzzle/control/BoardShake.h"
#include "puzzle/control/BoardWindow.h"
#include "puzzle/control/ClearBonus.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/StartBoosters.h"
#include "puzzle/control/WaterLevel.h"
#include "puzzle/views/GridBound.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/PuzzleProgress.h"

static void Classes() {
  engine::Register<BlockGrid>("BlockGrid");
  engine::Register<BoardShake>("BoardShake");
  engine::Register<BoardWindow>("BoardWindow");
  engine::Register<ClearBonus>("ClearBonus");
  engine::Register<StartBoosters>("StartBoosters");
  engine::Register<WaterLevel>("WaterLevel");
  engine::Register<PuzzleCtrl>("PuzzleCtrl");
}

namespace rooms {
// Without extern a const at this level would be visible in this source file only. It stores the
// function itself, so nothing is registered until classes is called.
extern const Room puzzleControl{.classes = Classes};
}
