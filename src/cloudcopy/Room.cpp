/*
 * Registers the card and the popups by name and hands the room CommonDBPrefs::Start as its
 * beforeLogin step.
 */
#include "foundation/Room.h"

#include "cloudcopy/CommonDBPrefs.h"
#include "cloudcopy/DataSyncPopups.h"
#include "cloudcopy/GameCard.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"

using engine::Register;

static void Classes() {
  Register<GameCard>("GameCard");
  Register<ChooseDataPopup>("ChooseDataPopup");
  Register<DataSyncConfirmPopup>("DataSyncConfirmPopup");
  Register<DataSyncResultPopup>("DataSyncResultPopup");
  Register<DisconnectPopup>("DisconnectPopup");
}

namespace rooms {
// Without extern a const at namespace scope could not be seen from other source files.
extern const Room cloudcopy{.classes = Classes, .beforeLogin = {CommonDBPrefs::Start}};
}
