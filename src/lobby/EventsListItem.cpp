#include "lobby/EventsListItem.h"

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "lobby/EventRows.h"
#include "outgame/BannerBase.h"
#include "rewards/TimerTextUpdater.h"

using engine::Date;

void EventsListItem::CreateImpl() {
  row_ = &*std::ranges::find(EventRows(), Object().name, &EventRow::name);
  const std::vector<Ref<BannerBase>> signs = Object().GetBelow<BannerBase>(true);
  if (!signs.empty()) sign_ = signs.front();
}

bool EventsListItem::IsEventRunning() const { return BannerBase::IsOffered(row_->screen, row_->isRunning()); }
bool EventsListItem::IsRewardable() const { return row_->isRewardable(); }

void EventsListItem::OnEnter() {
  if (sign_) sign_->OnEventsEnter();
}

void EventsListItem::OnExit() {
  countdown_.Stop();
  if (sign_) sign_->OnEventsExit();
}

// What can be taken is golden.
void EventsListItem::UpdateUI(bool isRewardable) {
  const std::string look = isRewardable ? "completed" : "ongoing";
  bg->SetSprite("bg_cell_event_" + look);
  descriptionBg->SetSprite("bg_description_" + look);
  openButton->SetSprite("btn_open_" + look);
  const EventWords words = row_->wordsOfToday ? row_->wordsOfToday() : row_->words;
  titleText->SetText(words.title);
  descriptionText->SetText(words.description);
  if (sign_) {
    sign_->ForceRefresh();
    sign_->Object().SetActive(true);  // wherever the lobby shows it
  }
  countdown_.Stop();
  timerText->Object().SetActive(row_->end != nullptr);
  if (row_->end) countdown_ = CoCountDown();
}

Routine EventsListItem::CoCountDown() {
  const Date end = row_->end().ToLocal();
  timerText->color = Color{};
  for (; Date::Now() < end; co_await Seconds(1 / 3.0f))
    timerText->SetText(TimerTextUpdater::GetTimerText(end - Date::Now()));
  timerText->color = Color::Hex(0xFFF000);
  timerText->SetText("Finished");
}

void EventsListItem::OnClickOpen() {
  const std::string season = row_->season ? row_->season() : BannerBase::GetEventSeasonLogKey(row_->name);
  if (IsRewardable()) {
    AnalyticsHelper::LogEvent("Eventtab_get", row_->name, season);
  } else {
    const bool isAfter = row_->isAfterReward && row_->isAfterReward();
    AnalyticsHelper::LogEvent("Eventtab_click", row_->name, season, isAfter ? "After_reward" : "Before_reward");
  }
  row_->open().Forget();
}
