#include "lobby/EventsMain.h"

#include <algorithm>

#include "lobby/EventsListItem.h"

void EventsMain::OnEnter() {
  SceneUIManager::OnUITransactionEvent.Add(Ref(this), &EventsMain::OnUITransactionEvent);
  for (const Ref<EventsListItem>& item : eventsListItems) item->OnEnter();
  RefreshList();
}

void EventsMain::OnExit() {
  SceneUIManager::OnUITransactionEvent.Remove(Ref(this), &EventsMain::OnUITransactionEvent);
  for (const Ref<EventsListItem>& item : eventsListItems) item->OnExit();
}

// Whatever was opened may have changed what can be taken.
void EventsMain::OnUITransactionEvent(UITransaction transaction, const std::string&, Ref<UIBase>) {
  if (transaction == UITransaction::ExitFinished) RefreshList();
}

// Each is asked once: what it says may change while it is being shown.
void EventsMain::RefreshList() {
  std::vector<Ref<EventsListItem>> first, then;
  for (const Ref<EventsListItem>& item : eventsListItems) {
    const bool isRunning = item->IsEventRunning();
    item->Object().SetActive(isRunning);
    if (isRunning) (item->IsRewardable() ? first : then).push_back(item);
  }
  for (const auto* group : {&first, &then})
    for (const Ref<EventsListItem>& item : *group) {
      item->Object().SetAsLastSibling();
      item->UpdateUI(group == &first);
    }
}
