/*
 * Opens the list in its short view and closes it before leaving.
 */
#include "store/StorePopup.h"

#include "store/StoreList.h"

void StorePopup::OnOpen(const StoreQuestion&) { list->Open(StoreShelf::View::FirstOfPopup); }

void StorePopup::OnPreExit() { list->Close(); }
