/*
 * Describes the play room as a constant that carries a function for registering its five component
 * classes by name. Building the constant registers nothing; that happens when the function is
 * called.
 */
#include "foundation/Room.h"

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

static void Classes() {
  Register<BoosterButton>("BoosterButton");
  Register<IngameMain>("IngameMain");
  Register<BoosterBar>("BoosterBar");
  Register<PlayMenu>("PlayMenu");
  Register<LevelTutorial>("LevelTutorial");
}

namespace rooms {
// A const at namespace level is private to its file by default; `extern` lets others link to it.
extern const Room play{.classes = Classes};
}
