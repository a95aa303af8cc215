#pragma once

#include "spare/team/PopupUtility.h"

class BadgeInfo;
class TableView;

// The wall of badges among the older popups. Closes with the chosen one, counted from 0.
class BadgePopup : public BasePopupHandler {
 public:
  void OnWillEnter(const UIParameter& param) override;

 private:
  Ref<BadgeInfo> badgeBase;
  Ref<TableView> tableView;
  BOOST_DESCRIBE_CLASS(BadgePopup, (BasePopupHandler), (), (), (badgeBase, tableView))
};
