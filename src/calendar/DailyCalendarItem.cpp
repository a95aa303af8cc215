/*
 * Draws one day of the calendar and plays its change from closed chest to opened present. InitDay
 * works out from DailyCalendar whether the day is taken, missed or due and switches each part on
 * or off accordingly, so it can be called again after a reset. CoGainReward later changes the same
 * parts directly, without asking DailyCalendar.
 */
#include "calendar/DailyCalendarItem.h"

#include "calendar/DailyCalendar.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"
#include "wallet/ItemSpriteName.h"

void DailyCalendarItem::InitDay(int day, bool isToday) {
  const Goods goods = DailyCalendar::GetRewards(day);
  const bool isMissed = isToday && DailyCalendar::IsExpireReward(), isTaken = DailyCalendar::HasReceivedReward(day);
  const bool isDue = isToday && !isMissed;
  // The day must be from 1 to 7: for others GetRewards is empty and has no front. The coins'
  // amount is taken from the first entry.
  coinText->SetText(std::to_string(goods.front().second));
  // The coins have their own place; they are the picture of a day that holds nothing else.
  for (std::size_t i = 0; i < pictures.size(); ++i) {
    // Day 7 holds coins and two items, so pictures 0 and 1 show goods 1 and 2. Day 1 holds coins
    // alone, so picture 0 shows the coins and the others are hidden.
    const bool isShown = i + 1 < goods.size() || i == 0;
    pictures[i]->Object().SetActive(isShown);
    if (isShown)
      pictures[i]->SetSprite(goods.size() > 1 ? ItemSpriteName::GetItemName(goods[i + 1].first) : "img_coin400");
  }

  badge->SetText("Day " + std::to_string(day));
  badge->Object().SetActive(!isDue);
  todayBadge->Object().SetActive(isDue);
  rewardBG->SetSprite(isToday ? "bg_node_current" : "bg_node_normal");
  chestIcon->SetActive(!isTaken && !isMissed);
  rewardItem->SetActive(isTaken);
  chestShine->SetActive(day == DailyCalendar::limit && !isToday);
  checkOrFailDim->SetActive(isTaken);
  checkIcon->SetActive(isTaken);
  failIcon->SetActive(isMissed);
  if (chestIcon->IsActiveItself()) chest->Play(isDue ? "beckon" : "asleep");
}

Routine DailyCalendarItem::CoGainReward() {
  co_await Seconds(0.1f);
  failIcon->SetActive(false);
  chestIcon->SetActive(false);
  rewardItem->SetActive(true);
  // The present grows from 0.6 and the check mark shrinks from 1.6, both to 1. Neither scaling is
  // awaited, so they run side by side and may still be running when the routine ends.
  rewardItem->SetScale(0.6f);
  ScaleTo(rewardItem, 1, 0.25f).Eased(Ease::OutBack);
  checkOrFailDim->SetActive(true);
  checkIcon->SetActive(true);
  checkIcon->SetScale(1.6f);
  ScaleTo(checkIcon, 1, 0.2f).Eased(Ease::InQuad);
  ZDSoundHelper::Play("star_arrive");
}
