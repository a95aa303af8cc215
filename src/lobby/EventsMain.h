#pragma once

#include "outgame/OutgamePageBase.h"
#include "ui/screens/SceneUIManager.h"

class EventsListItem;
namespace engine {
class Text;
}

// The page that tells of all events that run: first where something can be taken, then the others.
class EventsMain : public OutgamePageBase {
 public:
  void OnEnter() override;
  void OnExit() override;

 private:
  void MakeItems();
  void RefreshList();
  void TellWhatOpensNext(bool isLonely);
  void OnUITransactionEvent(UITransaction transaction, const std::string& key, Ref<UIBase> ui);

  std::vector<Ref<EventsListItem>> items_;

  Ref<SceneObject> rows;
  Ref<engine::Text> next;
  Ref<EventsListItem> pattern;
  BOOST_DESCRIBE_CLASS(EventsMain, (OutgamePageBase), (), (), (rows, next, pattern))
};
