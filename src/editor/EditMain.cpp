#include "editor/EditMain.h"

#include "editor/EditDesk.h"
#include "editor/LogConsole.h"

void EditMain::OnOpen(const EditQuestion&) { EditDesk::Instance()->SetTrying(false); }

void EditMain::OnPreExit() { EditDesk::Instance()->SetTrying(true); }

// There is nowhere to go back to: the lobby belongs to the game's own program, for which the level's page has a button.
void EditMain::OnBackButton(bool&) {
  LogConsole::Current()->OnClickClose();
  EditDesk::Instance()->HideKeys();
}
