#include "lobby/EventsMain.h"

#include <algorithm>

#include "events/service/EventShopManager.h"
#include "events/service/TreasureHuntManager.h"
#include "lobby/EventsListItem.h"
#include "ranking/ChampionsLeagueManager.h"

// The signs in the rows hear of their events first.
void EventsMain::OnEnter() {
  for (const Ref<EventsListItem>& item : eventsListItems) item->OnEnter();
  SceneUIManager::OnUITransactionEvent.Add(Ref(this), &EventsMain::OnUITransactionEvent);
  EventShopManager::Instance().OnShopInfoChanged.Add(Ref(this), &EventsMain::OnShopInfoChanged);
  TreasureHuntManager::Instance().OnTreasureInfoChanged.Add(Ref(this), &EventsMain::OnTreasureInfoChanged);
  ChampionsLeagueManager::Instance().OnUpdateRankingData.Add(Ref(this), &EventsMain::RefreshList);
  RefreshList();
}

void EventsMain::OnExit() {
  SceneUIManager::OnUITransactionEvent.Remove(Ref(this), &EventsMain::OnUITransactionEvent);
  EventShopManager::Instance().OnShopInfoChanged.Remove(Ref(this), &EventsMain::OnShopInfoChanged);
  TreasureHuntManager::Instance().OnTreasureInfoChanged.Remove(Ref(this), &EventsMain::OnTreasureInfoChanged);
  ChampionsLeagueManager::Instance().OnUpdateRankingData.Remove(Ref(this), &EventsMain::RefreshList);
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
