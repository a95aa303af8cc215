/*
 * Registers the piggy bank's banner, ribbon and popup with the engine through the room's `classes`
 * step. The names are plain texts, so renaming a class does not change them.
 */
#include "foundation/Room.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "piggybank/screens/PiggyBankBanner.h"
#include "piggybank/screens/PiggyBankPopup.h"
#include "piggybank/screens/PiggyBankRibbonOverlay.h"

using engine::Register;

static void Classes() {
  Register<PiggyBankBanner>("PiggyBankBanner");
  Register<PiggyBankRibbonOverlay>("PiggyBankRibbonOverlay");
  Register<PiggyBankPopup>("PiggyBankPopup");
}

namespace rooms {
extern const Room piggybankScreens{.classes = Classes};
}
