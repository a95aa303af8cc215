/*
 * Opens the list in its full view when the page is entered and closes it on leaving. Meanwhile the
 * top menu shows hearts and coins without buttons; OnExit must put back the usual panels.
 */
#include "store/StoreMain.h"

#include "outgame/TopMenu.h"
#include "store/StoreList.h"
#include "ui/screens/SceneUIManager.h"

using Panel = TopMenuResourcePanelTypeImpl;

// Here nobody needs a way to the store.
void StoreMain::OnEnter() {
  SceneUIManager::Instance()->SetTopMenuResourcePanelTypes("OutgameMain",
                                                           {Panel::HeartWithoutBtn, Panel::CoinWithoutBtn});
  list->Open(StoreShelf::View::Page);
}

void StoreMain::OnExit() {
  SceneUIManager::Instance()->SetTopMenuResourcePanelTypes("OutgameMain", {Panel::Heart, Panel::Coin});
  list->Close();
}
