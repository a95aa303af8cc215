/*
 * Offers the account screens as a room: a constant that carries the function registering their
 * five classes, to be called by whoever sets up the rooms.
 */
#include "foundation/Room.h"

#include "account/screens/AccountDeletionPopups.h"
#include "account/screens/SaveYourProgressPopup.h"
#include "account/screens/SettingPopup.h"
#include "engine/controls/TextInput.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"

using engine::Register;

static void Classes() {
  Register<AccountDeletionPopupBase>("AccountDeletionPopupBase");
  Register<AccountDeletionConsentPopup>("AccountDeletionConsentPopup");
  Register<AccountDeletionConfirmPopup>("AccountDeletionConfirmPopup");
  Register<SettingPopup>("SettingPopup");
  Register<SaveYourProgressPopup>("SaveYourProgressPopup");
}

namespace rooms {
// Without extern a const at namespace level would be visible in this file only.
extern const Room accountScreens{.classes = Classes};
}
