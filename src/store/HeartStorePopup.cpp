#include "store/HeartStorePopup.h"

#include <algorithm>

#include "ads/RewardAd.h"
#include "engine/draw/Text.h"
#include "gamelog/LogHelper.h"
#include "rewards/HeartSystem.h"
#include "rewards/PostSystem.h"
#include "store/CoinSale.h"
#include "wallet/Wallet.h"

using Log = LogHelperDataSource;

static constexpr int refillPrice = 90;  // however many lives are missing

static int MissingLives() { return std::max(HeartSystem::MaxCount - Wallet::GetItemCount("heart"), 0); }

void HeartStorePopup::OnOpen(const HeartStoreQuestion& question) {
  opened_ = question;
  chanceResult_ = Log::ChanceResult::None;
  isTried_ = isWatching_ = false;
  LogHelper::StartChanceTimer();
  rewardChance_ = RewardAd::IsAdInterstitialReward("HeartStorePopup");
  const bool hasLetter = !PostSystem::Posts().empty();
  btnUseInboxLife->SetActive(hasLetter);
  btnWatchAD->SetActive(rewardChance_ && !hasLetter);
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
  const int missing = MissingLives();
  if (CoinSale{"heart", missing, refillPrice, Log::Where::RefillLives}.Buy()) Close(missing);
}

Routine HeartStorePopup::OnClickWatchAD() {
  isTried_ = isWatching_ = true;
  chanceResult_ = co_await RewardAd::ShowVideoAds("HeartStorePopup");
  isWatching_ = false;
  if (chanceResult_ != Log::ChanceResult::Success) co_return;
  Wallet::Gain("heart", 1, "RefillLivesVideo");
  LogHelper::CustomMercanLog(LogHelper::GetTransactionId(), Log::Status::Earn_ad, Log::Where::RefillLives, "heart", 1);
  Close(1);
}

// Whoever leaves during the video would not be paid for it.
void HeartStorePopup::OnBackButton(bool&) {
  if (!isWatching_) Close();
}

void HeartStorePopup::OnClickUseInboxLife() {
  if (PostSystem::Posts().empty()) return;
  const Data::PostSystem letter = PostSystem::Posts().front();
  PostSystem::GetPost(letter.uId.value_or(""));
  Close(letter.itemCount);
}

void HeartStorePopup::OnPreExit() {
  StopRoutines();
  if (!rewardChance_) return;
  LogHelper::CustomChanceInfoLog(isTried_ ? Log::ChanceStatus::Reward : Log::ChanceStatus::Chance, opened_.type,
                                 opened_.zone, isTried_ ? "heartStore" : "", LogHelper::GetChanceTime(), chanceResult_,
                                 LogHelper::GetActionTime());
}
