/*
 * Gives the board's view classes their names in the engine and offers that step as the class hook
 * of a Room. RegisterViews handles the handlers for blocks, layers and masks itself, then calls
 * two further functions for block states, goals and ornaments. Nothing is registered until
 * RegisterViews is called; the Room only holds a pointer to it.
 */
#include "puzzle/views/Views.h"

#include "engine/controls/Collider.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "foundation/Room.h"
#include "puzzle/views/BalloonHandler.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/BoardEffect.h"
#include "puzzle/views/BubbleMakerHandler.h"
#include "puzzle/views/ButterflyChestHandler.h"
#include "puzzle/views/ColorSlots.h"
#include "puzzle/views/CupsHandler.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/LayerUpperHandler.h"
#include "puzzle/views/MarvaneHandler.h"
#include "puzzle/views/MaskHandlers.h"
#include "puzzle/views/PlayDirectionHandler.h"

void RegisterBlockStates();  // of those that only their blocks know
void RegisterGoalsAndOrnaments();

void RegisterViews() {
  // The string repeats the class name by hand. The compiler does not compare the two, so a renamed
  // class needs its string changed as well.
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

  RegisterBlockStates();
  RegisterGoalsAndOrnaments();
}

namespace rooms {
// A const at namespace scope is private to its source file by default; extern gives this one a
// name that other files can link to.
extern const Room puzzleViews{.classes = RegisterViews};
}
