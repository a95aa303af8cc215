/*
 * Ties ten popup and card classes to the text names by which templates find them; nothing is
 * opened or created here. The text counts, not the C++ name, so a renamed class keeps its string
 * unless the templates change with it. Five of these names are registered by the accountScreens
 * room as well.
 */
#include "account/screens/AccountScreens.h"

#include "account/screens/AccountDeletionPopups.h"
#include "account/screens/SaveYourProgressPopup.h"
#include "account/screens/SettingPopup.h"
#include "cloudcopy/DataSyncPopups.h"
#include "cloudcopy/GameCard.h"
#include "engine/controls/TextInput.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"

using engine::Register;

void RegisterAccountScreens() {
  Register<AccountDeletionPopupBase>("AccountDeletionPopupBase");
  Register<AccountDeletionConsentPopup>("AccountDeletionConsentPopup");
  Register<AccountDeletionConfirmPopup>("AccountDeletionConfirmPopup");
  Register<SettingPopup>("SettingPopup");
  Register<GameCard>("GameCard");
  Register<SaveYourProgressPopup>("SaveYourProgressPopup");
  Register<ChooseDataPopup>("ChooseDataPopup");
  Register<DataSyncConfirmPopup>("DataSyncConfirmPopup");
  Register<DataSyncResultPopup>("DataSyncResultPopup");
  Register<DisconnectPopup>("DisconnectPopup");
}
