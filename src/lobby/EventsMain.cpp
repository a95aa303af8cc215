/*
 * Makes one row per event on the first visit and keeps the page in order. While the page is open,
 * a change of an event or the finished exit of a screen leads to RefreshList, which redraws the
 * rows, moves the full ones to the front and then fills the cells of events still to come. OnExit
 * removes the listeners that OnEnter added, while the rows stay for the next visit.
 */
#include "lobby/EventsMain.h"

#include <algorithm>

#include "engine/ui/Templates.h"
#include "events/LiveEvent.h"
#include "lobby/EventToCome.h"
#include "lobby/EventsListItem.h"
#include "outgame/BannerBase.h"
#include "player/PathProgress.h"

void EventsMain::MakeItems() {
  for (const std::unique_ptr<LiveEvent>& event : LiveEvent::All()) {
    const Ref<SceneObject> row = engine::Templates::Copy(pattern->Object(), rows, false);
    row->name = event->names.event;
    items_.push_back(row->Get<EventsListItem>());
    items_.back()->Tell(*event);
  }
}

// The signs in the rows hear of their events first.
void EventsMain::OnEnter() {
  if (items_.empty()) MakeItems();
  for (const Ref<EventsListItem>& item : items_) item->OnEnter();
  SceneUIManager::OnUITransactionEvent().Add(Ref(this), &EventsMain::OnUITransactionEvent);
  for (const std::unique_ptr<LiveEvent>& event : LiveEvent::All())
    event->changed.Add(Ref(this), &EventsMain::RefreshList);
  RefreshList();
}

void EventsMain::OnExit() {
  SceneUIManager::OnUITransactionEvent().Remove(Ref(this), &EventsMain::OnUITransactionEvent);
  for (const std::unique_ptr<LiveEvent>& event : LiveEvent::All())
    event->changed.Remove(Ref(this), &EventsMain::RefreshList);
  for (const Ref<EventsListItem>& item : items_) item->OnExit();
}

// Whatever was opened may have changed what can be taken.
void EventsMain::OnUITransactionEvent(UITransaction transaction, const std::string&, Ref<UIBase>) {
  if (transaction == UITransaction::ExitFinished) RefreshList();
}

void EventsMain::RefreshList() {
  std::vector<Ref<EventsListItem>> shown;
  for (const Ref<EventsListItem>& item : items_)
    if (item->Refresh()) shown.push_back(item);
  // Stable, so both groups keep the order of the events: of A, B, C and D with B and D full, it
  // makes B, D, A, C.
  std::ranges::stable_partition(shown, [](const Ref<EventsListItem>& item) { return item->IsFull(); });
  // Each row goes to the end in turn, which leaves them in the order of `shown`.
  for (const Ref<EventsListItem>& item : shown) item->Object().SetAsLastSibling();
  TellWhatComesNext();
}

void EventsMain::TellWhatComesNext() {
  // An event is still to come while its level lies above the last level: at 20, one that opens
  // with 21 is listed and one with 20 is not.
  std::vector<const LiveEvent*> coming;
  for (const std::unique_ptr<LiveEvent>& event : LiveEvent::All())
    if (BannerBase::IsOffered(event->names.screen, event->Opens().level > PathProgress::LastLevel()))
      coming.push_back(event.get());
  std::ranges::stable_sort(coming, {}, [](const LiveEvent* event) { return event->Opens().level; });
  // The number of cells is fixed. With three cells and two events the third cell is hidden; with
  // five events the two that open last are left out.
  for (std::size_t i = 0; i < asleep.size(); ++i) {
    asleep[i]->Object().SetActive(i < coming.size());
    if (i < coming.size()) asleep[i]->Show(*coming[i]);
  }
  next->SetActive(!coming.empty());
  next->SetAsLastSibling();
}
