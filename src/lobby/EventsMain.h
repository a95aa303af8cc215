#pragma once

#include "outgame/OutgamePageBase.h"
#include "ui/screens/SceneUIManager.h"

class EventsListItem;
struct EventShopInfo;
struct TreasureHuntInfo;

// The page that tells of all events that run: first where something can be taken, then the others.
class EventsMain : public OutgamePageBase {
 public:
  void OnEnter() override;
  void OnExit() override;

 private:
  void RefreshList();
  void OnUITransactionEvent(UITransaction transaction, const std::string& key, Ref<UIBase> ui);
  void OnShopInfoChanged(const EventShopInfo&) { RefreshList(); }
  void OnTreasureInfoChanged(const TreasureHuntInfo&) { RefreshList(); }

  std::vector<Ref<EventsListItem>> eventsListItems;  // as the table has them
  BOOST_DESCRIBE_CLASS(EventsMain, (OutgamePageBase), (), (), (eventsListItems))
};
