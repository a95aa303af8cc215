/*
 * Draws the row of one event and opens that event on a press. Tell has to come first, since it
 * sets the event and makes the sign that entering, leaving and refreshing use without a check.
 * Refresh can then run as often as needed: it hides the row or draws it from the event's present
 * state, and keeps isFull_ for the order of the page.
 */
#include "lobby/EventsListItem.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "events/LiveEvent.h"
#include "outgame/CountdownText.h"
#include "outgame/EventSign.h"
#include "ui/widgets/ColorContainer.h"

void EventsListItem::Tell(LiveEvent& event) {
  event_ = &event;
  const Ref<SceneObject> sign = engine::Templates::Make(event.SignTemplate(), signPlace, false);
  sign->name = event.names.sign;
  sign_ = sign->Get<EventSign>();
}

void EventsListItem::OnEnter() { sign_->OnEventsEnter(); }
void EventsListItem::OnExit() { sign_->OnEventsExit(); }

// What can be taken is golden.
bool EventsListItem::Refresh() {
  const bool isShown = BannerBase::IsOffered(event_->names.screen, event_->HasRow());
  Object().SetActive(isShown);
  // A hidden row keeps its last isFull_, so IsFull tells something only after Refresh has returned
  // true.
  if (!isShown) return false;
  const LiveEvent::Row row = event_->GetRow();
  isFull_ = row.isFull;
  const std::string look = isFull_ ? "completed" : "ongoing";
  bg->SetSprite("bg_cell_event_" + look);
  descriptionBg->SetSprite("bg_description_" + look);
  openButton->SetSprite("btn_open_" + look);
  openText->SetText(row.button);
  titleText->SetText(row.title);
  titleText->style.color = colorContainer->GetColor(isFull_ ? 1 : 0);
  descriptionText->SetText(row.description);
  descriptionText->style.color = colorContainer->GetColor(isFull_ ? 3 : 2);
  taken->SetActive(row.wasTaken);
  sign_->ShowInRow();
  timerText->Object().SetActive(row.countsDown);
  // A row that counts down must belong to an event with an end, since value() throws on an empty
  // one.
  if (row.countsDown) timerText->CountTo(event_->End().value());
  return true;
}

void EventsListItem::OnClickOpen() {
  const char* name = event_->names.event;
  // Asked for again, because the event may have changed since the row was last drawn.
  const LiveEvent::Row row = event_->GetRow();
  if (row.isFull)
    AnalyticsHelper::LogEvent("Eventtab_get", name, event_->Season());
  else
    AnalyticsHelper::LogEvent("Eventtab_click", name, event_->Season(),
                              row.wasTaken ? "After_reward" : "Before_reward");
  event_->Open(LiveEvent::From::Row).Forget();
}
