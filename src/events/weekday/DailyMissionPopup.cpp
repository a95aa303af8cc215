/*
 * Shows the weekday's mission and pays its present once the goal is reached. OnOpen() sets up the
 * screen and either plays the latest gain into the bar or shows the count at once; both ways lead
 * to SetMissionUI() when the mission is complete. From then on the active button area is the sign
 * that closing also claims. Day and friend pieces are noted at opening, and the payment uses
 * those.
 */
#include "events/weekday/DailyMissionPopup.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "events/weekday/service/DailyMission.h"
#include "foundation/ZDSoundHelper.h"
#include "presents/Present.h"
#include "ui/screens/PressSound.h"

// How a day's item floats, and its shadow.
struct Floating {
  float height;
  const char* shadow = "shadow_week";
};
// Indexed by the day of the week, from Sunday at 0 to Saturday at 6.
static constexpr std::array<Floating, 7> days{
    {{9.6f, "shadow_sun"}, {9.6f}, {6.4f}, {9.6f}, {19.2f}, {0}, {-12.8f, "shadow_sat"}}};

void DailyMissionPopup::OnOpen(const DailyMissionQuestion& question) {
  const Floating& day = days.at(static_cast<std::size_t>(DailyMission::GetDayOfWeek()));
  const DailyMission::Mission& mission = DailyMission::GetMission();
  // Kept for the payment, so a screen left open past midnight still claims for the day it shows.
  day_ = DailyMission::GetStrTodayDate();
  title->SetText(mission.title);
  description->SetText(mission.description);
  description->style.size = 32;
  missionItem->SetSprite(mission.item);
  missionItem->Object().SetPosition({0, day.height, 0});
  missionItemShadow->SetSprite(day.shadow);
  for (const Ref<engine::Image>& icon : {missionProgressItem, gainedItem}) icon->SetSprite(mission.progressItem);

  // AddFriendPieces() adds to what is there, so pieces from an earlier opening have to go first.
  pieces_.clear();
  AddFriendPieces(pieces_);
  collectionPiece->SetActive(!pieces_.empty());
  if (!pieces_.empty()) pieceIcon->SetSprite(pieces_.front().first);

  // A finished mission hides the time and the progress and shows the button, so each opening has
  // to set all of them back.
  for (const Ref<SceneObject>& later : {clearPaper, gained, buttonArea}) later->SetActive(false);
  timeArea->SetActive(true);
  progressArea->SetActive(true);
  if (question.gained > 0) {
    CoStartProgressAnimation(question.gained);
  } else {
    ShowProgress(DailyMission::GetCurrentMissionCount());
    SetMissionUI();
  }
  DailyMission::SaveCollectionPopupOpenDate();
}

void DailyMissionPopup::ShowProgress(int count) {
  const int goal = DailyMission::GetMission().count;
  countText->SetText(fmt::format("{}/{}", count, goal));
  // The text may pass the goal but the bar may not: 12 of 10 reads "12/10" with a full bar.
  // Without the casts, 3 of 10 would divide to 0.
  progressbar->amount = std::min(1.0f, static_cast<float>(count) / static_cast<float>(goal));
}

void DailyMissionPopup::SetMissionUI() {
  if (!DailyMission::IsMissionComplete()) return;
  description->SetText("Congratulations!");
  description->style.size = 45;
  timeArea->SetActive(false);
  progressArea->SetActive(false);
  buttonArea->SetActive(true);
  buttonArea->SetScale(1);
}

// What the last level brought hops into the bar.
Routine DailyMissionPopup::CoStartProgressAnimation(int count) {
  constexpr float pause = 0.4f, hop = 0.6f;
  const int goal = DailyMission::GetMission().count, now = DailyMission::GetCurrentMissionCount();
  // The bar starts where it stood before the gain: with 12 now and 3 gained it begins at 9, and
  // with a goal of 10 it ends at "10/10".
  ShowProgress(std::max(now - count, 0));
  gainedCount->SetText(fmt::format("+{}", count));
  gained->SetActive(true);
  gained->SetPosition({0, 330, 0});  // from the item
  gained->SetScale(0);
  ScaleTo(gained, 1, 0.3f).Eased(Ease::OutBack);
  co_await Seconds(pause);
  const Ref<SceneObject> icon = &missionProgressItem->Object();
  MoveInWorldTo(gained, icon->WorldPosition(), hop).Eased(Ease::InBack);
  // Waits as long as the hop takes, so that the icon is punched when the gain lands.
  co_await Seconds(hop);

  gained->SetActive(false);
  PunchScale(icon, {0.3f, 0.3f, 0}, 0.4f, 4);
  ZDSoundHelper::Play("collection_in");
  const int end = std::min(now, goal);
  countText->SetText(fmt::format("{}/{}", end, goal));
  // The bar has to be full before the celebration starts.
  co_await FillTo(progressbar, static_cast<float>(end) / static_cast<float>(goal), 1).Ended();
  clearPaper->SetActive(true);
  if (DailyMission::IsMissionComplete()) CoCelebrate();
}

// At the goal the item leaps, and then its present can be taken.
Routine DailyMissionPopup::CoCelebrate() {
  const Ref<SceneObject> item = &missionItem->Object();
  // Read before the leap, since the height differs from day to day and the item has to land where
  // it floated.
  const float ground = item->Position().y;
  Sequence::Begin()
      .Append(ScaleTo(item, {1.15f, 0.8f, 1}, 0.1f))
      .Append(ScaleTo(item, {0.9f, 1.15f, 1}, 0.1f))
      .Join(MoveYTo(item, ground + 70, 0.22f).Eased(Ease::OutQuad))
      .Append(MoveYTo(item, ground, 0.4f).Eased(Ease::OutBounce))
      .Join(ScaleTo(item, 1, 0.3f).Eased(Ease::OutBack));
  // The leap runs on by itself; the button comes while the item is still moving.
  co_await Seconds(0.3f);
  SetMissionUI();
  ZDSoundHelper::Play("crown_appear");
  // Must follow SetMissionUI(), which sets the scale to 1; the other way round the button would
  // not grow from nothing.
  buttonArea->SetScale(0);
  ScaleTo(buttonArea, 1, 0.5f).Eased(Ease::OutBack);
}

// The present is paid before the screen closes, and what was paid becomes the answer that flies
// home.
void DailyMissionPopup::OnClickClaim() { Close(FlyingHome(Pay(Present::WeekdayMission(pieces_, day_)))); }

void DailyMissionPopup::OnClickClose() {
  // While the gain is still moving into the bar the button is hidden, so closing then pays
  // nothing.
  if (buttonArea->IsActiveItself())
    OnClickClaim();
  else
    Close();
}

void DailyMissionPopup::OnBackButton(bool&) {
  const PressSound sound;
  OnClickClose();
}
