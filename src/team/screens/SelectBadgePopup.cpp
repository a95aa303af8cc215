/*
 * Shows the badges as a wall and closes with the number of the one clicked.
 */
#include "team/screens/SelectBadgePopup.h"

#include "team/screens/BadgeInfo.h"
#include "team/screens/TeamLooks.h"
#include "ui/widgets/TableView.h"

void SelectBadgePopup::CreateImpl() {
  tableView->ShowRows(
      "badgeBase", &badgeBase->Object(), [] { return badgeCount; },
      [this](const Ref<SceneObject>& cell, int index) {
        // Cells count from 0, badges from 1: cell 0 answers 1.
        cell->Get<BadgeInfo>()->Init(index + 1, [this](int badge) { Close(badge); });
      });
}

void SelectBadgePopup::OnOpen(const BadgeQuestion&) { tableView->RefreshAll(); }
