/*
 * Shows the player's lives and offers more of them for coins, for a video or from a letter. OnOpen
 * chooses the buttons, CoHeartSystem redraws the numbers each second, and a click that succeeds
 * closes with the number of lives gained. isWatching_ keeps the back key from closing the popup
 * during a video.
 */
#include "store/HeartStorePopup.h"

#include <algorithm>

#include "ads/RewardAd.h"
#include "engine/draw/Text.h"
#include "lives/HeartSystem.h"
#include "lives/PostSystem.h"
#include "platform/Platform.h"
#include "rewards/EarnAndSpend.h"
#include "store/CoinSale.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using Log = LogHelperDataSource;

static constexpr int refillPrice = 90;  // however many lives are missing

// Held at zero, so a player with more lives than MaxCount is missing none.
static int MissingLives() { return std::max(HeartSystem::MaxCount - Wallet::GetItemCount(Item::Lives), 0); }

void HeartStorePopup::OnOpen(const HeartStoreQuestion& question) {
  isWatching_ = false;
  const bool rewardChance = RewardAd::IsAdInterstitialReward("HeartStorePopup");
  if (rewardChance) offer_.Begin(question.zone, question.type);
  const bool hasLetter = !PostSystem::Posts().empty();
  btnUseInboxLife->SetActive(hasLetter);
  btnWatchAD->SetActive(rewardChance && !hasLetter);
  price->SetText(std::to_string(refillPrice));
  CoHeartSystem();
}

// Lives come back while the popup is open.
Routine HeartStorePopup::CoHeartSystem() {
  for (;; co_await Seconds(1)) {
    heartCount->SetText(HeartSystem::GetHeartCount());
    heartTime->SetText(HeartSystem::GetHeartTime());
    refillCountText->SetText("+" + std::to_string(MissingLives()));
  }
}

void HeartStorePopup::OnClickRefillFull() {
  // Read before the sale, because the sale itself fills the lives: asked afterwards, the number
  // for Close would be too small.
  const int missing = MissingLives();
  if (CoinSale{Item::Lives, missing, refillPrice, Where::RefillLives}.Buy()) Close(missing);
}

Routine HeartStorePopup::OnClickWatchAD() {
  isWatching_ = true;
  offer_.Try(Log::ChanceStatus::Reward, "heartStore");
  const Log::ChanceResult result = co_await RewardAd::ShowVideoAds("HeartStorePopup");
  offer_.SetResult(result);
  // Cleared before the result is looked at, so the back key works again after a failed video as
  // well.
  isWatching_ = false;
  if (result != Log::ChanceResult::Success) co_return;
  Earn(Where::RefillLivesVideo, {{Item::Lives, 1}});
  Close(1);
}

// Whoever leaves during the video would not be paid for it.
void HeartStorePopup::OnBackButton(bool&) {
  if (!isWatching_) Close();
}

// Whoever has to wait may want to be called.
void HeartStorePopup::OnPostExit() {
  if (!HeartSystem::HasLife()) Platform::ShowPushPermission();
}

void HeartStorePopup::OnClickUseInboxLife() {
  // The mailbox is asked again, since it may have changed after OnOpen showed the button.
  if (PostSystem::Posts().empty()) return;
  // A copy, because itemCount is still needed after GetPost, which may change the list.
  const Data::PostSystem letter = PostSystem::Posts().front();
  PostSystem::GetPost(letter.uId.value_or(""));
  Close(letter.itemCount);
}
