#include "editor/EditMain.h"

#include "editor/EditDesk.h"

void EditMain::OnOpen(const EditQuestion&) { EditDesk::Instance()->SetTrying(false); }

void EditMain::OnPreExit() { EditDesk::Instance()->SetTrying(true); }

void EditMain::OnBackButton(bool&) {}
