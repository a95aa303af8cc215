/*
 * Plays a timed show: the ribbon comes down, its stars turn into coins, the coins go to the bank
 * and the ribbon leaves. OnOpen sets the texts and starting poses, then starts
 * CoStartRibbonOverlay, whose waits last at least as long as the moves before them. It ends in
 * CoHideOverlay, which closes the screen. A tap stops the show and goes straight there, if
 * isSkippable_ allows it.
 */
#include "piggybank/screens/PiggyBankRibbonOverlay.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "wallet/AmountText.h"

static constexpr float above = 1000;  // where the ribbon waits

void PiggyBankRibbonOverlay::OnOpen(const PiggyBankRibbonQuestion& question) {
  isSkippable_ = false;
  tapToSkip->SetActive(false);
  piggyRewardStarText->SetText(std::to_string(question.stars));
  rewardCoinText->SetText(std::to_string(question.coins));
  piggyRewardCoinText->SetText(
      PiggyBankEventSystem::IsFull() ? "Full" : CountText(PiggyBankEventSystem::GetCurrentPiggyBankCoin()));
  share->amount = static_cast<float>(PiggyBankEventSystem::GetCurrentPiggyBankCoin()) / PiggyBankEventSystem::FullCoin;
  buyable->SetSprite(PiggyBankEventSystem::GetBuyableSprite());
  piggyIcon->SetSprite("img_piggy_ribbonPop");
  Get<engine::Animator>()->Play("ready");
  // Only the stars are visible at first; both coin areas wait at no size for their turn to grow.
  rewardStarArea->SetScale(1);
  rewardCoinArea->SetScale(0);
  piggyRewardCoinArea->SetScale(0);
  CoStartRibbonOverlay();
}

Routine PiggyBankRibbonOverlay::CoStartRibbonOverlay() {
  mainContainer->SetPosition({0, above, 0});
  MoveTo(mainContainer, {}, 0.7f).Eased(Ease::InOutBack);
  co_await Seconds(0.7f);
  // Taps count only once the ribbon has arrived, so its way out never competes with its way in.
  isSkippable_ = true;
  tapToSkip->SetActive(true);
  co_await Seconds(0.7f);
  ScaleTo(rewardStarArea, {0, 1, 1}, 0.3f).Eased(Ease::InSine);  // they turn round, and are coins
  co_await Seconds(0.3f);
  // Flat in width but full in height, it takes over where the stars ended, and the growth looks
  // like the second half of one turn.
  rewardCoinArea->SetScale({0, 1, 1});
  ScaleTo(rewardCoinArea, 1, 0.3f).Eased(Ease::OutBack);
  ZDSoundHelper::Play("coin_appear");
  co_await Seconds(0.3f);
  Get<engine::Animator>()->Play(PiggyBankEventSystem::IsFull() ? "full" : "drop");
  co_await Seconds(0.6f);
  piggyIcon->SetSprite("img_piggyFull_ribbonPop");
  ZDSoundHelper::Play("coin_get");
  co_await Seconds(0.7f);
  ScaleTo(rewardCoinArea, 0, 0.3f).Eased(Ease::OutBack);
  ScaleTo(piggyRewardCoinArea, 1, 0.6f).Eased(Ease::OutBack);
  co_await Seconds(0.7f);
  // Unskipped, about 4 seconds have passed by now, and hiding takes 0.7 more.
  CoHideOverlay();
}

Routine PiggyBankRibbonOverlay::CoHideOverlay() {
  // Cleared before the first wait: a tap during the exit would otherwise stop this routine before
  // Close and start the move again.
  isSkippable_ = false;
  tapToSkip->SetActive(false);
  MoveTo(mainContainer, {0, above, 0}, 0.7f).Eased(Ease::InOutBack);
  co_await Seconds(0.7f);
  Close();
}

void PiggyBankRibbonOverlay::OnClickSkip() {
  if (!isSkippable_) return;
  // Has to come before the hiding starts. Left running, the show would call CoHideOverlay a second
  // time; stopped afterwards, the hiding would end too.
  StopRoutines();
  CoHideOverlay();
}
