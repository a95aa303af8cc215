/*
 * Fills a table with one cell for each badge when the popup opens, and closes the popup with the
 * badge that was pressed.
 */
#include "spare/team/BadgePopup.h"

#include "team/screens/BadgeInfo.h"
#include "team/screens/TeamLooks.h"
#include "ui/widgets/TableView.h"

void BadgePopup::OnWillEnter(const UIParameter& param) {
  BasePopupHandler::OnWillEnter(param);
  tableView->ShowRows(
      "badgeBase", &badgeBase->Object(), [] { return badgeCount; },
      [](const Ref<SceneObject>& cell, int index) {
        // Badges count from 1 and rows from 0: row 0 shows badge 1, and pressing that closes with
        // 0.
        cell->Get<BadgeInfo>()->Init(index + 1, [](int badge) { PopupUtility::Close(badge - 1); });
      });
  tableView->RefreshAll();
}
