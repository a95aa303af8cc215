/*
 * Registers the components of goals, ornaments, tutorials and coins with the engine, each under
 * the name of its class.
 */
#include "engine/draw/Image.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "puzzle/views/AnimationFiveMove.h"
#include "puzzle/views/ClearRibbon.h"
#include "puzzle/views/CoinHandler.h"
#include "puzzle/views/DashBound.h"
#include "puzzle/views/GridBound.h"
#include "puzzle/views/MissionIcon.h"
#include "puzzle/views/Ornaments.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/PuzzleProgress.h"
#include "puzzle/views/TutorialViews.h"

using engine::Register;

// The name is a plain string that the compiler does not compare with the class. After a class is
// renamed the old string still compiles, so both must be changed together with whatever looks the
// class up by name.
void RegisterGoalsAndOrnaments() {
  Register<PuzzleMission>("PuzzleMission");
  Register<MissionIcon>("MissionIcon");
  Register<PuzzleProgress>("PuzzleProgress");
  Register<ClearRibbon>("ClearRibbon");
  Register<AnimationFiveMove>("AnimationFiveMove");
  Register<GridBound>("GridBound");
  Register<DashBound>("DashBound");

  Register<BlockUpDown>("BlockUpDown");
  Register<ShineRotate>("ShineRotate");
  Register<ShineRotateUnify>("ShineRotateUnify");
  Register<GridScaler>("GridScaler");
  Register<LumiCrying>("LumiCrying");
  Register<SoundMaxChannel>("SoundMaxChannel");

  Register<TutorialArrowHandler>("TutorialArrowHandler");
  Register<TutorialBoundHandler>("TutorialBoundHandler");
  // Neither coin class derives from the other, so each has its own entry.
  Register<CoinHandler>("CoinHandler");
  Register<ClearCoinHandler>("ClearCoinHandler");
}
