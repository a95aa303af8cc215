#pragma once

#include "outgame/OutgamePageBase.h"
#include "ui/screens/SceneUIManager.h"

class EventsListItem;
class EventToCome;

// The page that tells of all events that run: first where something can be taken, then the others. Below them sleep
// those that come next.
class EventsMain : public OutgamePageBase {
 public:
  void OnEnter() override;
  void OnExit() override;

 private:
  void MakeItems();
  void RefreshList();
  void TellWhatComesNext();
  void OnUITransactionEvent(UITransaction transaction, const std::string& key, Ref<UIBase> ui);

  std::vector<Ref<EventsListItem>> items_;

  Ref<SceneObject> rows, next;
  std::vector<Ref<EventToCome>> asleep;
  Ref<EventsListItem> pattern;
  BOOST_DESCRIBE_CLASS(EventsMain, (OutgamePageBase), (), (), (rows, next, asleep, pattern))
};
