/*
 * Registers the view classes of the puzzle board with the engine, each under a string equal to its
 * class name. One call to RegisterViews covers handlers, goal and score displays, outlines,
 * ornaments, tutorial marks and coins, and ends with the block states. The function keeps no state
 * of its own, so adding a view means adding its header and one line here.
 */
#include "puzzle/views/Views.h"

#include "engine/controls/Collider.h"
#include "engine/draw/Image.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "puzzle/views/AnimationFiveMove.h"
#include "puzzle/views/BalloonHandler.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/BoardEffect.h"
#include "puzzle/views/BubbleMakerHandler.h"
#include "puzzle/views/ButterflyChestHandler.h"
#include "puzzle/views/ClearRibbon.h"
#include "puzzle/views/CoinHandler.h"
#include "puzzle/views/ColorSlots.h"
#include "puzzle/views/CupsHandler.h"
#include "puzzle/views/DashBound.h"
#include "puzzle/views/GridBound.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/LayerUpperHandler.h"
#include "puzzle/views/MarvaneHandler.h"
#include "puzzle/views/MaskHandlers.h"
#include "puzzle/views/MissionIcon.h"
#include "puzzle/views/Ornaments.h"
#include "puzzle/views/PlayDirectionHandler.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/PuzzleProgress.h"
#include "puzzle/views/TutorialViews.h"

// Declared here by hand and not through a header, so a change to its signature must be repeated in
// this line or the program no longer links.
void RegisterBlockStates();  // of those that only their blocks know

void RegisterViews() {
  // The template argument picks the class and the string is what it is known by. A typing error in
  // the string still compiles.
  engine::Register<BlockHandler>("BlockHandler");
  engine::Register<LayerHandler>("LayerHandler");
  engine::Register<LayerUpperHandler>("LayerUpperHandler");
  engine::Register<PlayDirectionHandler>("PlayDirectionHandler");
  engine::Register<MaskUpDownHandler>("MaskUpDownHandler");
  engine::Register<MaskLeftRightHandler>("MaskLeftRightHandler");
  engine::Register<BoardEffect>("BoardEffect");

  engine::Register<AcornHandler>("AcornHandler");
  engine::Register<ColorSilvercupHandler>("ColorSilvercupHandler");
  engine::Register<BroochHandler>("BroochHandler");
  engine::Register<MushroomHandler>("MushroomHandler");
  engine::Register<MarvaneHandler>("MarvaneHandler");
  engine::Register<BalloonHandler>("BalloonHandler");
  engine::Register<ButterflyChestHandler>("ButterflyChestHandler");
  engine::Register<BubbleMakerHandler>("BubbleMakerHandler");

  // PuzzleMission keeps references to MissionIcon, both for its own picture and for those in
  // flight, so the two belong together.
  engine::Register<PuzzleMission>("PuzzleMission");
  engine::Register<MissionIcon>("MissionIcon");
  engine::Register<PuzzleProgress>("PuzzleProgress");
  engine::Register<ClearRibbon>("ClearRibbon");
  engine::Register<AnimationFiveMove>("AnimationFiveMove");
  engine::Register<GridBound>("GridBound");
  // TutorialBoundHandler, further down, refers to a DashBound as a part of its template, so this
  // class is needed for more than its own use.
  engine::Register<DashBound>("DashBound");

  engine::Register<BlockUpDown>("BlockUpDown");
  engine::Register<ShineRotate>("ShineRotate");
  engine::Register<ShineRotateUnify>("ShineRotateUnify");
  engine::Register<GridScaler>("GridScaler");
  engine::Register<LumiCrying>("LumiCrying");
  engine::Register<SoundMaxChannel>("SoundMaxChannel");

  engine::Register<TutorialArrowHandler>("TutorialArrowHandler");
  engine::Register<TutorialBoundHandler>("TutorialBoundHandler");
  engine::Register<CoinHandler>("CoinHandler");
  engine::Register<ClearCoinHandler>("ClearCoinHandler");

  RegisterBlockStates();
}
