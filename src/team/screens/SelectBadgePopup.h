#pragma once

#include "ui/screens/Question.h"

class BadgeInfo;
class TableView;

// Lets the player choose a team's badge, from 1 to 95.
struct BadgeQuestion {
  using Answer = int;
  const char* screen = "SelectBadgePopup";
};

// A wall of all badges.
class SelectBadgePopup : public Screen<BadgeQuestion> {
 private:
  void CreateImpl() override;
  void OnOpen(const BadgeQuestion&) override;

  Ref<BadgeInfo> badgeBase;
  Ref<TableView> tableView;
  BOOST_DESCRIBE_CLASS(SelectBadgePopup, (UIBase), (), (), (badgeBase, tableView))
};
