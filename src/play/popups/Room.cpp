/*
 * Registers the components and popups around a level under their class names, and offers that step
 * to the rest of the program as one Room. Nothing is registered until the function in the Room is
 * called.
 */
#include "foundation/Room.h"

#include "album/screens/CollectionAnimationHandler.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "play/popups/BoosterIcon.h"
#include "play/popups/ClearPopup.h"
#include "play/popups/ContinuePopup.h"
#include "play/popups/DontGiveUpPopup.h"
#include "play/popups/FreeBoosterPopup.h"
#include "play/popups/ItemUnlockPopup.h"
#include "play/popups/LoseList.h"
#include "play/popups/LostHeart.h"
#include "play/popups/PlayExitPopup.h"
#include "play/popups/ReadyPopup.h"
#include "play/popups/ReadyRibbonPopup.h"
#include "play/popups/TutorialOverlay.h"
#include "store/BundleView.h"
#include "ui/widgets/AnimationHelpers.h"

using engine::Register;

static void Classes() {
  // The text is the name by which a class is found, so it must stay in step with what refers to
  // it. Screens such as ReadyChampsPopup have no line here, as they are other screens for the same
  // class.
  Register<BoosterIcon>("BoosterIcon");
  Register<LoseList>("LoseList");
  Register<LostHeart>("LostHeart");
  Register<TutorialOverlay>("TutorialOverlay");
  Register<ReadyRibbonPopup>("ReadyRibbonPopup");
  Register<ItemUnlockPopup>("ItemUnlockPopup");
  Register<PlayExitPopup>("PlayExitPopup");
  Register<ClearPopup>("ClearPopup");
  Register<ContinuePopup>("ContinuePopup");
  Register<ReadyPopup>("ReadyPopup");
  Register<DontGiveUpPopup>("DontGiveUpPopup");
  Register<FreeBoosterPopup>("FreeBoosterPopup");
}

namespace rooms {
// A const at namespace scope is private to its file by default; extern makes it visible to others.
extern const Room playPopups{.classes = Classes};
}
