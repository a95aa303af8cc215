/*
 * Leads the player through the day's videos. OnOpen draws the steps from the daily count;
 * OnClickWatchAD plays a video, opens the gift popup and then animates the new state. Both popups
 * share the count that RewardAd keeps. The gift popup pays and raises it when claimed, so the
 * first one has to read it again after the gift popup has answered.
 */
#include "store/FreeCoinPopup.h"

#include <fmt/format.h>

#include <array>

#include "ads/RewardAd.h"
#include "ads/RewardVideo.h"
#include "engine/controls/Button.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "rewards/EarnAndSpend.h"
#include "store/StoreRewardIcon.h"
#include "store/StoreShelf.h"
#include "wallet/Items.h"

using Log = LogHelperDataSource;
using StoreShelf::coinsOfVideo;
static constexpr int freeCoinsADay = RewardAd::freeCoinsADay;

// ---- the day's steps ----

void FreeCoinPopup::OnOpen(const FreeCoinQuestion& question) {
  offer_.Begin(question.zone, question.type);
  const int watched = RewardAd::GetDailyFreeCoinCount();
  progressBar->amount = static_cast<float>(watched) / freeCoinsADay;
  // Scale 0 hides one picture of each pair. With 2 watched, the first two steps show as opened and
  // the third still as a gift.
  for (std::size_t i = 0; i < gifts.size(); ++i) {
    const bool isOpened = static_cast<int>(i) < watched;
    gifts[i]->SetScale(isOpened ? 0 : 1);
    opened.at(i)->SetScale(isOpened ? 1 : 0);
  }
  ShowWatchCount(watched);
  SetBusy(false);
}

void FreeCoinPopup::ShowWatchCount(int watched) {
  // Tells what is left, not what was seen: 1 watched of 3 reads "(2/3)".
  watchCount->SetText(fmt::format("({}/{})", freeCoinsADay - watched, freeCoinsADay));
}

void FreeCoinPopup::SetBusy(bool isBusy) {
  isBusy_ = isBusy;
  closeButton->SetActive(!isBusy);
  watchAdButton->Get<engine::Button>()->SetInteractable(!isBusy);
}

// What was watched has been paid when it is shown here.
Routine FreeCoinPopup::OnClickWatchAD() {
  if (isBusy_) co_return;
  SetBusy(true);
  offer_.Try(Log::ChanceStatus::Reward, "FreeCoinRewardAd");
  const Log::ChanceResult result =
      co_await WatchVideo("MetaRewardPopup", {.watched = "FreeCoin", .shown = "MetaReward"});
  offer_.SetResult(result);
  if (result == Log::ChanceResult::Success) {
    co_await Seconds(0.2f);
    co_await Asked(FreeCoinRewardQuestion{});
    const int watched = RewardAd::GetDailyFreeCoinCount();
    co_await TurnOver(watched).Ended();
    co_await Asked(RewardAnimationQuestion{.rewards = {{.itemId = Item::Coins, .itemCount = coinsOfVideo}}});
    ShowWatchCount(watched);
    if (watched >= freeCoinsADay) Close();
  }
  // Reached after a failed video too, so the buttons return and the player can try again.
  SetBusy(false);
}

Tween FreeCoinPopup::TurnOver(int watched) {
  Sequence steps = Sequence::Begin();
  steps.Insert(0.2f, FillTo(progressBar, static_cast<float>(watched) / freeCoinsADay, 0.2f).Eased(Ease::Linear));
  // A count outside the day's range has no step to turn, so only the bar moves. Otherwise the
  // index is one less: the second video turns step 1.
  if (watched < 1 || watched > freeCoinsADay) return steps;
  const auto step = static_cast<std::size_t>(watched - 1);
  return steps.Append(ScaleTo(gifts.at(step), 0, 0.2f).Eased(Ease::OutBack))
      .Append(ScaleTo(opened.at(step), 1, 0.2f).Eased(Ease::OutBack));
}

void FreeCoinPopup::OnBackButton(bool&) {
  if (!isBusy_) Close();
}

// ---- the gift ----

void FreeCoinRewardGetPopup::OnOpen(const FreeCoinRewardQuestion&) {
  static constexpr std::array<const char*, freeCoinsADay> items{Item::Cube, Item::Hammer, Item::Barrel};
  // Read before the claim raises the count, so it is the index of this gift: 0 gives the Cube, 2
  // the Barrel. Past the end of the list there are only coins.
  const auto step = static_cast<std::size_t>(RewardAd::GetDailyFreeCoinCount());
  goods_ = {{Item::Coins, coinsOfVideo}};
  reward2->SetActive(step < items.size());
  if (step >= items.size()) return;
  goods_.emplace_back(items[step], 1);
  rewardItemSprite->SetSprite(StoreRewardIcon::SpriteOf(items[step]));
}

// All at once, and once.
void FreeCoinRewardGetPopup::OnClickClaim() {
  if (goods_.empty()) return;
  // The exchange empties goods_ as it pays, so a second press or the back key stops at the check
  // above and neither pays nor counts again.
  Earn(Where::FreeCoins, std::exchange(goods_, {}));
  RewardAd::AddDailyFreeCoinCount();
  Close();
}
