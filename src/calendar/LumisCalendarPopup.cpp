/*
 * Shows the seven days and leads to the present of the day. OnOpen finds out whether the player
 * stayed away too long, kept in isBroken_, which picks the pair of buttons: take and close, or go
 * on and reset. Both ways end in CoGainDailyReward, which pays, opens the chest and closes the
 * screen with what is to fly home. isBusy_ turns clicks away while a routine runs.
 */
#include "calendar/LumisCalendarPopup.h"

#include <fmt/format.h>

#include <algorithm>

#include "ads/RewardVideo.h"
#include "calendar/DailyCalendar.h"
#include "calendar/DailyCalendarItem.h"
#include "engine/draw/Text.h"
#include "presents/ChestQuestions.h"
#include "presents/Present.h"
#include "ui/screens/PressSound.h"

using Log = LogHelperDataSource;

static std::size_t PlaceOfToday() {
  // GetRewardDay gives 8 once day 7 was taken today; the clamp keeps the place at 6, the last.
  return static_cast<std::size_t>(std::clamp(DailyCalendar::GetRewardDay(), 1, DailyCalendar::limit) - 1);
}

void LumisCalendarPopup::OnOpen(const CalendarQuestion& question) {
  // Drawing comes first because it asks for the reward day, which resets a finished round.
  // IsExpireReward then finds no last time, so a player who took all seven is not told that he
  // stayed away.
  DrawDays();
  isBroken_ = DailyCalendar::IsExpireReward();
  words->SetText(isBroken_ ? "Welcome back! Your presents have waited." : "Come back each day for more!");
  if (isBroken_) offer_.Begin(question.zone, question.type);
  ActiveButton();
}

void LumisCalendarPopup::DrawDays() {
  for (std::size_t i = 0; i < rewardItems.size(); ++i)
    rewardItems[i]->InitDay(static_cast<int>(i) + 1, i == PlaceOfToday());
}

void LumisCalendarPopup::ActiveButton() {
  isBusy_ = false;
  goText->SetText(fmt::format("Go on Day{}", DailyCalendar::GetRewardDay()));
  for (const Ref<SceneObject>& button : {openButton, closeButton}) button->SetActive(!isBroken_);
  for (const Ref<SceneObject>& button : {goButton, resetButton}) button->SetActive(isBroken_);
}

void LumisCalendarPopup::DeActiveButton() {
  isBusy_ = true;
  for (const Ref<SceneObject>& button : {openButton, closeButton, goButton, resetButton}) button->SetActive(false);
}

// ---- the day's present ----

// The day is the player's before its chest is seen, so that nobody watches a video for nothing.
Routine LumisCalendarPopup::CoGainDailyReward() {
  DeActiveButton();
  // Read before Pay, which marks the day: on day 3 the place is 2, and afterwards it would be 3.
  const std::size_t today = PlaceOfToday();
  // Relies on the chest types of the seven days following each other in order from REWARD_DAY1.
  const auto type = static_cast<ChestType>(static_cast<std::size_t>(ChestType::REWARD_DAY1) + today);
  const Goods goods = Pay(DailyCalendar::Today());
  // If nothing was paid, no chest opens, but the screen still closes.
  if (!goods.empty()) {
    co_await Asked(ChestOpenQuestion{.type = type, .paid = goods});
    co_await rewardItems.at(today)->CoGainReward();
    co_await Seconds(0.2f);
  }
  Close(FlyingHome(goods));
}

void LumisCalendarPopup::OnClickGet() {
  if (!isBusy_) CoGainDailyReward();
}

void LumisCalendarPopup::OnBackButton(bool&) {
  // After a day too many, going back does nothing: the player has to choose between the video and
  // starting over.
  if (isBusy_ || isBroken_) return;
  const PressSound sound;
  OnClickGet();
}

// ---- after a day too many ----

void LumisCalendarPopup::OnClickResetDay1() {
  if (isBusy_) return;
  DailyCalendar::ResetRewardDays();
  isBroken_ = false;
  // Drawn again after the reset, so that day 1 stands as today's before its chest opens.
  DrawDays();
  CoGainDailyReward();
}

// A video that was watched is never asked for again.
Routine LumisCalendarPopup::OnClickGoOnRewardAD() {
  if (isBusy_) co_return;
  DeActiveButton();
  offer_.Try(Log::ChanceStatus::Reward, "LumisCalendarRewardAd");
  const Log::ChanceResult result = co_await WatchVideo("LumisCalendarPopup", {.watched = "LumisCalendar", .shown = ""});
  offer_.SetResult(result);
  // Without success ActiveButton clears isBusy_ and offers both ways again. With success the
  // present is fetched directly, as OnClickGet would turn away while isBusy_ is set.
  isBroken_ = result != Log::ChanceResult::Success;
  if (isBroken_)
    ActiveButton();
  else
    CoGainDailyReward();
}
