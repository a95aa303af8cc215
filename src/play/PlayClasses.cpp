/*
 * Enters five component classes of the play screen in the engine's registry, each under its class
 * name as a string. Renaming a class does not change its string, so the two must be kept equal by
 * hand.
 */
#include "play/PlayClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "play/BoosterBar.h"
#include "play/BoosterButton.h"
#include "play/IngameMain.h"
#include "play/LevelTutorial.h"
#include "play/PlayMenu.h"
#include "puzzle/control/BoardWindow.h"
#include "puzzle/control/PuzzleCtrl.h"

using engine::Register;

void RegisterPlay() {
  Register<BoosterButton>("BoosterButton");
  Register<IngameMain>("IngameMain");
  Register<BoosterBar>("BoosterBar");
  Register<PlayMenu>("PlayMenu");
  Register<LevelTutorial>("LevelTutorial");
}
